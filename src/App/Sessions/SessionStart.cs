using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <summary>Begins sessions of units, or goes on with saved ones, here and at the backend.</summary>
public sealed class SessionStart(ScenarioManager units)
{
    /// <summary>Shown for units without checkpoints, in percent: they have begun.</summary>
    private const int Begun = 10;

    private static UserProfile? Profile => UserProfileManager.Instance?.UserProfile;

    /// <summary>
    /// Prepares the chosen unit, or the onboarding that has to run before it. It ends when the backend has answered; without
    /// an answer the unit can be played all the same.
    /// </summary>
    public Task CreateOrResume()
    {
        Stay.InUnit.End(); // Whatever a step has left that ended late.
        Stay.OfLearner.Get<UnitLaunches>().Count++;
        if (units.LaunchSettings is not { UnitInfo.Scenario: not null } settings)
            throw new InvalidOperationException("No scenario set in launch settings!");
        if (!units.Onboarding.IsNeededFor(settings.UnitInfo, settings.Session)
            || units.Onboarding.FindFor(settings.UnitInfo.ID) is not { Scenario: not null } onboarding)
        {
            return BeginChosenUnit(settings.UnitInfo.IsOnboardingUnit ? null : settings.Session);
        }
        units.MakeCurrent(onboarding);
        return Begin(existing: null);
    }

    /// <param name="existing">Null for a new session.</param>
    public Task BeginChosenUnit(Session? existing)
    {
        var settings = units.LaunchSettings!;
        units.MakeCurrent(settings.UnitInfo);
        // The unit may have been loaded again since the learner chose: then its nodes are others.
        var scenario = units.CurrentScenario!;
        scenario.Graph.Value.EntryPoint = scenario.FindCheckpoint(settings.CheckpointNode?.ID);
        if (settings.CheckpointNode is not { } checkpoint)
            existing?.BeginAgain(scenario.InitSessionState);
        else if (existing is { Completed: true } || existing?.CurrentCheckpointID != checkpoint.ID)
            existing?.GoBackTo(checkpoint.ID); // Whoever goes on where they left it finds what the steps there have set.
        return Begin(existing);
    }

    /// <summary>For developer tools: makes a loaded unit the current one, without playing it and without the backend.</summary>
    /// <param name="loadFromFile">Goes on with the saved session, if there is one; otherwise a new one replaces it.</param>
    public void Open(UnitInfo unit, bool loadFromFile)
    {
        MVLogger.Log($"Create Current Session {unit.ID} loadFromFile = {loadFromFile}");
        var scenario = unit.Scenario ?? throw new InvalidOperationException($"Unit {unit.ID} is not loaded.");
        units.UnloadCurrentSession();
        units.MakeCurrent(unit);
        units.Texts.Load(scenario);
        var selection = ContentTracker.Current;
        var (unitID, assignmentID) = (selection.SelectedUniquePathwayUnitID, selection.SelectedAssignmentID);
        if (!scenario.HasCheckpoints(ignoreNonMenuCheckpoints: false))
            Profile?.ModuleProgression.Update(unit.ID, unitID, assignmentID, Begun, PercentageType.Absolute);
        var saved = units.GetSession(new LocalSessionID(unit.ID, assignmentID, unitID));
        if (loadFromFile && saved is not null)
        {
            units.CurrentSession = saved;
            Patch(saved, scenario);
            return;
        }
        units.CurrentSession = Make(scenario, unitID, assignmentID);
        units.CurrentSession.ReplaceAllBefore(saved);
        units.SaveCurrentSessionToLocalStorage();
    }

    /// <summary>Makes a session of a unit. Nothing is saved yet.</summary>
    private static Session Make(Scenario scenario, string? unitID, string? assignmentID)
    {
        var session = Session.ForLearner(scenario.ID, unitID, assignmentID);
        MVLogger.Log($"Creating session of {scenario.ID} for unit {unitID} and assignment {assignmentID}");
        session.SetStateFromKeyValuePairs(scenario.InitSessionState);
        return session;
    }

    private async Task Begin(Session? existing)
    {
        var (unit, scenario) = (units.CurrentUnitInfo!, units.CurrentScenario!);
        var (unitID, assignmentID) = FindPlaceInCourse(unit);
        var session = existing ?? Make(scenario, unitID, assignmentID);
        bool isRestart = existing is null && units.LaunchSettings is { IsRestart: true } settings && settings.UnitInfo == unit;
        var before = isRestart ? units.GetSession(LocalSessionID.Of(session)) : null;
        units.CurrentSession = session;
        Patch(session, scenario);
        if (session.Started)
        {
            session.Resumes++;
        }
        else
        {
            // One that was only there to say that the unit was left out has no state yet.
            session.SetStateFromKeyValuePairs(scenario.InitSessionState);
            (session.Started, session.StartDateTime) = (true, StoredTime.Now);
            if (isRestart)
                session.ReplaceAllBefore(before);
        }
        units.Status.StartSession(scenario.ID);
        DashboardReporter.SetUnitMetadata("SCENARIO_ID", scenario.ID);
        DashboardReporter.SetUnitMetadata("MODULE_LANGUAGE", AppSettings.CurrentLanguageCode);
        DashboardReporter.SetUnitMetadata("SESSION_ID", session.ID);
        await (string.IsNullOrEmpty(session.ID) ? StartAtBackend(session) : ResumeAtBackend(session));
        if (units.CurrentSession == session) // They may have left meanwhile.
            DashboardReporter.SetUnitMetadata("SESSION_ID", session.ID);
    }

    private static Task ResumeAtBackend(Session session)
    {
        session.ClassLearnerID = Profile?.UserSessionConfig.ClassLearnerId;
        MVLogger.Log($"Resuming an old session ID {session.ID}");
        return ReportingTasks.ResumeSession(session.ID!);
    }

    /// <summary>Without an answer the session has no id: it asks again when it is continued.</summary>
    private static async Task StartAtBackend(Session session)
    {
        MVLogger.Log("Requesting a new session ID from server");
        var learner = Profile;
        string? id = await ReportingTasks.StartSession(session.ScenarioID!, session.UnitID, session.AssignmentID);
        if (Profile != learner)
            return; // Somebody else is here by now, who must not find it.
        if (id is null)
            MVLogger.Log("ReportingManager StartSession failed", LogClassification.Error);
        else
            session.ID = id;
        MVLogger.Log($"Starting a new session ID from server of {session.ID}");
        SessionFiles.Current.Save(session);
    }

    /// <summary>An onboarding that runs before another unit belongs to no course and no assignment.</summary>
    private (string? UnitID, string? AssignmentID) FindPlaceInCourse(UnitInfo unit) =>
        !unit.IsOnboardingUnit || units.LaunchSettings!.UnitInfo.IsOnboardingUnit
            ? (units.LaunchSettings!.UnitID, units.LaunchSettings.AssignmentID)
            : (null, null);

    private static void Patch(Session session, Scenario scenario)
    {
        if (session.Version >= Session.CURRENT_VERSION)
            return;
        session.UpdatePassedCheckpoints(scenario);
        session.Version = Session.CURRENT_VERSION;
    }
}

/// <summary>How often whoever is here has started or continued a unit.</summary>
internal sealed class UnitLaunches
{
    public int Count { get; set; }
}
