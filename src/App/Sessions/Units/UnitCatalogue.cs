using Mirevo.Sessions.Profiles;

namespace Mirevo.Sessions.Units;

/// <summary>Which units there are, and which of them the learner may play.</summary>
public sealed class UnitCatalogue(ScenarioManifest manifest)
{
    public ScenarioManifest Manifest => manifest;

    /// <summary>Null if there is none.</summary>
    public UnitInfo? Find(string unitID) => manifest.GetUnitInfoWithID(unitID, allowNullResult: true);

    /// <summary>The units that the learner may play.</summary>
    public IReadOnlyList<UnitInfo> GetUnlocked() =>
        ScenarioManifest.WithoutMissingAI(ScenarioManifest.GetUnitInfosForIDs(manifest.Units, UnlockedIDs()));

    public IReadOnlyList<UnitInfo> GetUnlockedAndOnboarding() =>
        [.. GetUnlocked().Union(manifest.Units.Where(static unit => unit.IsOnboardingUnit))];

    public IReadOnlyList<UnitInfo> GetUnlockedInSeries(string seriesID) => ScenarioManifest.GetUnitInfosForSeries(
        GetUnlockedAndOnboarding(), seriesID, ScenarioManifest.FilterMode.Inclusive);

    public IReadOnlyList<string> GetSeries() => ScenarioManifest.GetUniqueSeriesIDsInUnitInfoList(GetUnlockedAndOnboarding());

    private static IReadOnlyCollection<string> UnlockedIDs() => UserProfileManager.Instance?.GetUnlockedUnitIDs() ?? [];
}
