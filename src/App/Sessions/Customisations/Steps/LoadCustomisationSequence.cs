using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Fetches the values of a customisation, and writes into the session what the unit's steps look for there.</summary>
/// <typeparam name="T">The kind of customisation.</typeparam>
public abstract class LoadCustomisationSequence<T> : Sequence where T : CustomisationFlat
{
    /// <summary>Empty for the one that the learner or their teacher has chosen.</summary>
    public string CustomisationID { get; set; } = "";

    private string ID => CustomisationID.Length > 0 ? CustomisationID : ContentTracker.Current.SelectedCustomisationID ?? "";

    /// <summary>The unit is played as it is.</summary>
    public override bool ShouldSkip() => ID.Length == 0;

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        var fetch = CustomisationsStorage.Current.FetchCustomisationData(ID, Localisation.Language, Token);
        yield return SystemUIManager.LoadCR(fetch);
        if (!fetch.GetAwaiter().GetResult())
            yield return Wait.While(static () => true); // The learner reads why, and leaves the unit from there.
        try
        {
            CustomisationsStorage.Current.DeserializeCustomisationData<T>();
        }
        catch (JsonException error)
        {
            Log.Error("Customisations", $"{ID}: {error.Message}");
        }
    }
}

/// <summary>Loads a customisation of any unit.</summary>
public sealed class GetCurrentUniqueUnitCustomisation : LoadCustomisationSequence<CustomisationFlat>;

/// <summary>Loads a customisation of a roleplay.</summary>
public sealed class GetRoleplayCustomisationData : LoadCustomisationSequence<RoleplayCustomisationFlat>;
