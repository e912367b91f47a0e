using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <content>Which units there are, which the learner may play, and the texts of the one that is played.</content>
public sealed partial class ScenarioManager
{
    private Scenario? _registeredTexts;

    /// <summary>Null if there is none.</summary>
    public UnitInfo? GetUnitInfoByID(string unitID) => Manifest.GetUnitInfoWithID(unitID, allowNullResult: true);

    public List<UnitInfo> GetAllUnits() => [.. Manifest.Units];

    /// <summary>The units that the learner may play.</summary>
    public IReadOnlyList<UnitInfo> GetUnlockedUnits() =>
        ScenarioManifest.WithoutMissingAI(ScenarioManifest.GetUnitInfosForIDs(Manifest.Units, UnlockedIDs()));

    public IReadOnlyList<UnitInfo> GetUnlockedUnitsIncludingOnboarding() =>
        [.. GetUnlockedUnits().Union(Manifest.Units.Where(static unit => unit.IsOnboardingUnit))];

    public IReadOnlyList<UnitInfo> GetUnlockedUnitsInSeries(string seriesID) => ScenarioManifest.GetUnitInfosForSeries(
        GetUnlockedUnitsIncludingOnboarding(), seriesID, ScenarioManifest.FilterMode.Inclusive);

    public IReadOnlyList<string> GetAllSeriesIDs() =>
        ScenarioManifest.GetUniqueSeriesIDsInUnitInfoList(GetUnlockedUnitsIncludingOnboarding());

    public UnitInfo? GetOnboardingUnitInfoForUnit(string unitID) => Manifest.GetOnboardingUnitFor(unitID);

    /// <summary>The onboarding that must be here before the unit can be played; null if the learner knows it.</summary>
    public UnitInfo? FindPendingOnboarding(UnitInfo unit) =>
        unit.IsOnboardingUnit || Profile?.HasCompletedOnboarding() == true ? null : GetOnboardingUnitInfoForUnit(unit.ID);

    /// <summary>What the learner may play, but this application does not have.</summary>
    public List<string> MissingUnits() =>
        [.. UnlockedIDs().Where(id => id != AvailableContent.Everything && GetUnitInfoByID(id) is null)];

    /// <summary>Learners who are new here first learn how to use the application.</summary>
    public bool ShouldWeRunOnboardingForUnit(UnitInfo targetUnit, Session? session) =>
        !targetUnit.IsOnboardingUnit
        && session is not { PassedCheckpoints.Count: > 0 }
        && Profile is { } profile
        && !profile.HasCompletedOnboarding()
        && GetOnboardingUnitInfoForUnit(targetUnit.ID) is { } onboarding
        && !profile.ModuleProgression.HasCompletedAny(onboarding.ID);

    /// <summary>An onboarding runs in front of the chosen unit.</summary>
    public bool IsCurrentlyRunningPreOnboarding() =>
        CurrentUnitInfo is { IsOnboardingUnit: true } unit && LaunchSettings?.UnitInfo != unit;

    /// <summary>Lets the unit's texts be found. Only this manager does so.</summary>
    public void LoadUnitLocalisations(Scenario scenario)
    {
        UnloadModuleLocalisations(null);
        if (scenario.Localisation is not { } source)
        {
            MVLogger.Log("No localisation specified for this scenario - are you sure??", LogClassification.Error);
            return;
        }
        Localisation.LoadLocalisationFromScenario(source);
        _registeredTexts = scenario;
    }

    /// <param name="scenario">Null for the one whose texts are found now.</param>
    public void UnloadModuleLocalisations(Scenario? scenario)
    {
        if ((scenario ?? _registeredTexts)?.Localisation is not { } source)
            return;
        Localisation.UnloadLocalisationFromScenario(source);
        _registeredTexts = null;
    }

    private static IReadOnlyCollection<string> UnlockedIDs() => UserProfileManager.Instance?.GetUnlockedUnitIDs() ?? [];
}
