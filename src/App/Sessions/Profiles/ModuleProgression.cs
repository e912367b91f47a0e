/*
 * Holds the learner's progress in memory, one entry for each combination of module, unit and
 * assignment. Sessions feed it: SetFromSession and BuildFromSavedSessions overwrite entries
 * through Set, while Update applies a single new percentage and leaves a completed entry alone.
 * Lookups by the three ids read a missing entry as not started, not completed and not skipped.
 * SetSkipped also reaches outward, to the saved session, the reporting and the profile.
 */
using Mirevo.Engine;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions.Profiles;

/// <summary>The learner's progress over all units. It follows from the sessions, which are kept.</summary>
public sealed class ModuleProgression
{
    private readonly List<ModuleProgress> _entries = [];

    public int NumModulesStarted => _entries.Count(static entry => entry.Started);

    /// <summary>
    /// The three ids must match exactly, null included: an entry without an assignment is found
    /// only by asking with null.
    /// </summary>
    public ModuleProgress? GetProgressFor(string? moduleID, string? unitID, string? assignmentID) => _entries.Find(
        entry => entry.ModuleID == moduleID && entry.UnitID == unitID && entry.AssignmentID == assignmentID);

    public float Get(string? moduleID, string? unitID, string? assignmentID) =>
        GetProgressFor(moduleID, unitID, assignmentID)?.PercentageComplete ?? 0;

    public bool HasStarted(string? moduleID, string? unitID, string? assignmentID) =>
        GetProgressFor(moduleID, unitID, assignmentID) is { Started: true };

    public bool HasCompleted(string? moduleID, string? unitID, string? assignmentID) =>
        GetProgressFor(moduleID, unitID, assignmentID) is { Completed: true };

    /// <summary>Whoever has finished a unit, perhaps on another computer, has not left it out.</summary>
    public bool IsSkipped(string? moduleID, string? unitID, string? assignmentID) =>
        GetProgressFor(moduleID, unitID, assignmentID) is { IsSkipped: true, Completed: false };

    /// <summary>In any course or assignment.</summary>
    public bool HasCompletedAny(string moduleID) =>
        _entries.Exists(entry => entry.ModuleID == moduleID && entry.Completed);

    public bool HasStartedAnyModules() => NumModulesStarted > 0;

    /// <summary>A unit that was started in two courses stands here twice.</summary>
    public List<string?> GetStartedModules() =>
        [.. _entries.Where(static entry => entry.Started).Select(static entry => entry.ModuleID)];

    /// <summary>
    /// Overwrites without regard to completion, unlike Update: a session at 40 takes an entry at
    /// 100 back to 40.
    /// </summary>
    public void Set(string? moduleID, string? unitID, string? assignmentID, float percentageComplete, bool isSkipped)
    {
        var entry = GetOrAdd(moduleID, unitID, assignmentID);
        entry.PercentageComplete = Math.Clamp(percentageComplete, 0, 100);
        entry.IsSkipped = isSkipped;
    }

    /// <summary>A completed unit stays completed.</summary>
    /// <returns>The new percentage.</returns>
    public float Update(
        string? moduleID, string? unitID, string? assignmentID, float newPercentageValue, PercentageType percentageType)
    {
        var entry = GetOrAdd(moduleID, unitID, assignmentID);
        if (entry.Completed)
            return 100;
        // With an entry at 50, a value of 30 gives 80 as Relative but 30 as Absolute, which can
        // thus lower it. A negative value counts as 0, so Relative never goes down, and 60 plus 70
        // stops at 100.
        float before = percentageType == PercentageType.Relative ? entry.PercentageComplete : 0;
        return entry.PercentageComplete = Math.Clamp(before + Math.Clamp(newPercentageValue, 0, 100), 0, 100);
    }

    /// <summary>
    /// Drops the module's entries for all its units and assignments, but only in memory:
    /// BuildFromSavedSessions can bring them back from sessions that are still saved.
    /// </summary>
    public void ResetCompletion(string moduleID) => _entries.RemoveAll(entry => entry.ModuleID == moduleID);

    public void SetFromSession(Session session) => Set(
        session.ScenarioID, session.UnitID, session.AssignmentID, session.PercentageComplete(), session.Skipped);

    /// <summary>Sessions of units that this application does not have are left out.</summary>
    public void BuildFromSavedSessions()
    {
        // Entries that exist already are not cleared first. Where two sessions share the three
        // ids, the later one wins.
        foreach (var session in ScenarioManager.LoadSessionsFromLocalStorage())
        {
            // Without a ScenarioManager the lookup gives null, so no session is taken over.
            if (ScenarioManager.Instance?.Manifest.GetUnitInfoWithID(session.ScenarioID, allowNullResult: false) is not null)
                SetFromSession(session);
        }
    }

    /// <summary>Keeps on this computer and at the backend that the learner leaves a unit out, or no longer does.</summary>
    public void SetSkipped(string moduleID, string? unitID, string? assignmentID, bool isSkipped)
    {
        if (GetProgressFor(moduleID, unitID, assignmentID) is { } entry)
        {
            entry.IsSkipped = isSkipped;
            // LocalSessionID takes the assignment before the unit, the other way round from the
            // calls here.
            SetSavedSessionSkipped(new LocalSessionID(moduleID, assignmentID, unitID), isSkipped);
        }
        else
        {
            var session = ScenarioManager.CreateBaseSession(moduleID, unitID, assignmentID, isSkipped);
            SetFromSession(session);
            // Remembered before the call, because the answer may come after another learner has
            // signed in; the id is then dropped.
            var learner = UserProfileManager.Instance?.UserProfile;
            ReportingManager.Handler.StartSession(moduleID, unitID, assignmentID, (result, id) =>
            {
                if (UserProfileManager.Instance?.UserProfile == learner) // Or somebody else would find it.
                    KeepServerID(session, result, id);
            });
        }
        UserProfileManager.Instance?.Save(syncToServer: true);
    }

    public string GetDebugOutput() => string.Concat(
        _entries.Select(static entry => $"Module {entry.ModuleID} at {entry.PercentageComplete}%\n"));

    private static void SetSavedSessionSkipped(LocalSessionID id, bool isSkipped)
    {
        // Without a session for these ids, only the entry in memory has changed, and nothing is
        // sent to reporting.
        if (ScenarioManager.Instance?.GetSession(id) is not { } session)
            return;
        session.Skipped = isSkipped;
        ScenarioManager.SaveSessionToLocalStorage(session);
        World.Current.Services.Get<MRXReporting>().SendSkipped(session);
    }

    /// <summary>
    /// Saves the session once it carries the server's id. After a failure it saves nothing, while
    /// the entry that SetSkipped made stays.
    /// </summary>
    private static void KeepServerID(Session session, ResultCode result, string id)
    {
        if (result != ResultCode.Ok)
        {
            MVLogger.Log("Failed to upload skipped session", LogClassification.Error);
            return;
        }
        session.ID = id;
        ScenarioManager.SaveSessionToLocalStorage(session);
        MVLogger.Log($"Uploaded skipped session {session.ID}");
    }

    /// <summary>
    /// Entries are added only here, after a search for the same ids, which keeps each combination
    /// unique.
    /// </summary>
    private ModuleProgress GetOrAdd(string? moduleID, string? unitID, string? assignmentID)
    {
        if (GetProgressFor(moduleID, unitID, assignmentID) is { } known)
            return known;
        var entry = new ModuleProgress(moduleID, unitID, assignmentID);
        _entries.Add(entry);
        return entry;
    }
}
