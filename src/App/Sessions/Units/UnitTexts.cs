namespace Mirevo.Sessions.Units;

/// <summary>Lets the texts of one unit be found, that which is played.</summary>
public sealed class UnitTexts
{
    private Scenario? _registered;

    public void Load(Scenario scenario)
    {
        Unload();
        if (scenario.Localisation is not { } source)
        {
            MVLogger.Log("No localisation specified for this scenario - are you sure??", LogClassification.Error);
            return;
        }
        Localisation.LoadLocalisationFromScenario(source);
        _registered = scenario;
    }

    /// <param name="scenario">Null for the one whose texts are found now.</param>
    public void Unload(Scenario? scenario = null)
    {
        if ((scenario ?? _registered)?.Localisation is not { } source)
            return;
        Localisation.UnloadLocalisationFromScenario(source);
        _registered = null;
    }
}
