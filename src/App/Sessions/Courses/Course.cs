using System.Globalization;
using Mirevo.Engine;
using Mirevo.Sessions.Profiles;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Courses;

/// <summary>Units in an order, as the backend sends them, and how far the learner has come with them.</summary>
[JsonObject(MemberSerialization.OptIn, NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record Course
{
    [JsonProperty("id")]
    public string? ID { get; init; }

    [JsonProperty]
    public int Duration { get; init; }

    [JsonProperty]
    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Title { get; init; }

    [JsonProperty]
    public IReadOnlyList<Unit>? Units { get; init; }

    /// <summary>What gave the course to the learner.</summary>
    [JsonProperty]
    public string? AssignmentID { get; init; }

    /// <summary>Each unit opens when those before it are done or left out.</summary>
    [JsonProperty]
    public bool EnforceOrder { get; init; }

    [JsonProperty]
    public string? Visibility { get; init; }

    [JsonProperty]
    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Note { get; init; }

    private static ModuleProgression? Progression => UserProfileManager.Instance?.UserProfile.ModuleProgression;

    private IReadOnlyList<Unit> Entries => Units ?? [];

    public int GetUnitCount() => Entries.Count;

    public bool IsPathwayEmpty()
    {
        if (Entries.Count == 0)
            MVLogger.Log("Pathway is empty");
        return Entries.Count == 0;
    }

    /// <summary>This application has all its units.</summary>
    public bool IsInManifest()
    {
        var manifest = ScenarioManager.Instance?.Manifest;
        var missing = Entries.FirstOrDefault(
            unit => manifest?.GetUnitInfoWithID(unit.ContentId, allowNullResult: false) is null);
        if (missing is not null)
            MVLogger.Log($"Unable to play pathway as it's missing unit: {missing.ContentId}");
        return Entries.Count > 0 && missing is null;
    }

    public bool IsUnitLocked(string? unitID)
    {
        if (!EnforceOrder || Keys.UnlockUnits.Value)
            return false;
        foreach (var unit in Entries)
        {
            if (unit.Id == unitID)
                return false;
            if (!IsDone(unit))
                return true;
        }
        return true;
    }

    /// <summary>The next one that is open; empty if there is none.</summary>
    public string GetNextPlayableUnitID(string currentUnitID) =>
        Entries.SkipWhile(unit => unit.Id != currentUnitID).Skip(1).FirstOrDefault(unit => !IsUnitLocked(unit.Id))?.Id ?? "";

    /// <summary>The first one that is open and still to be done; empty if there is none.</summary>
    public string GetFirstUnplayedUnitID() => Progression is null ? "" : Entries.FirstOrDefault(
        unit => !IsUnitLocked(unit.Id) && !HasFutureUnlockDate(unit.LockUntil) && !IsDone(unit))?.Id ?? "";

    public bool HasFutureUnlockDate(string? lockUntilDate)
    {
        if (string.IsNullOrEmpty(lockUntilDate))
            return false;
        // "2031-05-01" means the same everywhere, also where people count other years.
        var culture = lockUntilDate is [_, _, _, _, '-', ..] ? CultureInfo.InvariantCulture : CultureInfo.CurrentCulture;
        if (DateTime.TryParse(lockUntilDate, culture, out var date))
            return date > World.Current.Clock.LocalNow;
        MVLogger.Warning("Courses", $"\"{lockUntilDate}\" is no date: the unit stays open");
        return false;
    }

    /// <summary>All its units are completed or left out.</summary>
    public bool IsDone() => Entries.Count > 0 && Entries.All(IsDone);

    /// <summary>0 to 100.</summary>
    public float GetUserProgress() => Entries.Count == 0
        ? 0
        : Entries.Average(unit => Progression?.Get(unit.ContentId, unit.Id, AssignmentID) ?? 0);

    /// <summary>0 to 100, by the units that are open and completed.</summary>
    public float GetUserProgressViaLockedUnits() => Entries.Count == 0
        ? 0
        : 100f * Entries.Count(unit => !IsUnitLocked(unit.Id) && IsCompleted(unit)) / Entries.Count;

    private bool IsCompleted(Unit unit) => Progression?.HasCompleted(unit.ContentId, unit.Id, AssignmentID) == true;

    private bool IsDone(Unit unit) =>
        IsCompleted(unit) || Progression?.IsSkipped(unit.ContentId, unit.Id, AssignmentID) == true;
}
