using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Sessions;

/// <content>Sessions begin, are continued, and follow each other.</content>
public sealed partial class ScenarioManager
{
    public static int GetNumOfUnitLaunchesThisAppSession() => RunMemory.Current.UnitLaunches;

    /// <summary>
    /// Prepares the chosen unit, or the onboarding that has to run before it. It ends when the backend has answered; without
    /// an answer the unit can be played all the same.
    /// </summary>
    public async Task CreateOrResumeSession()
    {
        RunMemory.Current.UnitLaunches++;
        if (LaunchSettings is not { UnitInfo.Scenario: { } scenario } settings)
            throw new InvalidOperationException("No scenario set in launch settings!");
        if (ShouldWeRunOnboardingForUnit(settings.UnitInfo, settings.Session)
            && GetOnboardingUnitInfoForUnit(settings.UnitInfo.ID) is { Scenario: not null } onboarding)
        {
            MakeCurrent(onboarding);
        }
        else
        {
            PrepareChosenUnit(settings, scenario);
        }
        await StartSession(CurrentUnitInfo!.IsOnboardingUnit ? null : settings.Session);
    }

    /// <summary>Makes a session of a unit. Nothing is saved yet.</summary>
    public static Session CreateSession(Scenario scenario, string? unitID, string? assignmentID)
    {
        var session = MakeSession(scenario.ID, unitID, assignmentID);
        MVLogger.Log($"Creating session of {scenario.ID} for unit {unitID} and assignment {assignmentID}");
        session.SetStateFromKeyValuePairs(scenario.InitSessionState);
        return session;
    }

    /// <summary>The current unit is over.</summary>
    /// <returns>True if another one follows by itself, as after an onboarding.</returns>
    public bool CompleteUnit()
    {
        if (IsCurrentlyRunningPreOnboarding())
        {
            CompleteOnboardingAndContinue(forceMarkOnboardingAsCompleted: true).Forget("Going on after the onboarding");
            return true;
        }
        if (CurrentUnitInfo is { IsOnboardingUnit: true })
            CompleteOnboarding();
        return false;
    }

    /// <summary>Ends the onboarding that runs before the chosen unit, and plays that one.</summary>
    public async Task CompleteOnboardingAndContinue(bool forceMarkOnboardingAsCompleted)
    {
        if (CurrentUnitInfo is not { IsOnboardingUnit: true } onboarding
            || LaunchSettings is not { UnitInfo.Scenario: { } scenario } settings)
        {
            MVLogger.Log(
                $"We aren't running an onboarding module. Current module is: {CurrentUnitInfo?.ID}", LogClassification.Error);
            return;
        }
        StepSequencer.Instance?.AbortCurrentSequence();
        if (forceMarkOnboardingAsCompleted)
            CompleteOnboarding();
        CurrentSession?.Complete();
        SaveCurrentSessionToLocalStorage();
        await ReportingTasks.CompleteSession(onboarding.ID);
        PrepareChosenUnit(settings, scenario);
        await StartSession(null);
        await LaunchModuleAsync();
    }

    private static void CompleteOnboarding()
    {
        if (Profile is not { } profile)
            return;
        profile.CompletedOnboarding = true;
        UserProfileManager.Instance?.Save(syncToServer: true);
    }

    private void PrepareChosenUnit(LaunchSettings settings, Scenario scenario)
    {
        MakeCurrent(settings.UnitInfo);
        // The unit may have been loaded again since the learner chose: then its nodes are others.
        scenario.Graph.Value.EntryPoint = scenario.FindCheckpoint(settings.CheckpointNode?.ID);
    }

    private async Task StartSession(Session? existing)
    {
        var (unit, scenario) = (CurrentUnitInfo!, CurrentScenario!);
        var (unitID, assignmentID) = ResolveSessionIdentifiers(unit);
        var session = existing ?? CreateSession(scenario, unitID, assignmentID);
        CurrentSession = session;
        PatchSession(session, scenario);
        if (session.Started)
            session.Resumes++;
        else
            (session.Started, session.StartDateTime) = (true, StoredTime.Now);
        Status.StartSession(scenario.ID);
        DashboardReporter.SetUserMetadata("SCENARIO_ID", scenario.ID);
        DashboardReporter.SetUserMetadata("MODULE_LANGUAGE", AppSettings.CurrentLanguageCode);
        DashboardReporter.SetUserMetadata("SESSION_ID", session.ID);
        await (string.IsNullOrEmpty(session.ID) ? StartAtBackend(session) : ResumeAtBackend(session));
        DashboardReporter.SetUserMetadata("SESSION_ID", session.ID);
    }

    private static Task ResumeAtBackend(Session session)
    {
        session.ClassLearnerID = Profile?.UserSessionConfig.ClassLearnerId;
        MVLogger.Log($"Resuming an old session ID {session.ID}");
        return ReportingTasks.ResumeSession(session.ID!);
    }

    /// <summary>Without an answer the session has no id: it asks again when it is continued.</summary>
    private async Task StartAtBackend(Session session)
    {
        MVLogger.Log("Requesting a new session ID from server");
        bool isStarted = await ReportingTasks.StartSession(session.ScenarioID!, session.UnitID, session.AssignmentID);
        if (isStarted)
            session.ID = ReportingManager.Handler.GetCurrentSession();
        else
            MVLogger.Log("ReportingManager StartSession failed", LogClassification.Error);
        MVLogger.Log($"Starting a new session ID from server of {session.ID}");
        SaveSessionToLocalStorage(session);
    }

    /// <summary>An onboarding that runs before another unit belongs to no course and no assignment.</summary>
    private (string? UnitID, string? AssignmentID) ResolveSessionIdentifiers(UnitInfo unit) =>
        !unit.IsOnboardingUnit || LaunchSettings!.UnitInfo.IsOnboardingUnit
            ? (LaunchSettings!.UnitID, LaunchSettings.AssignmentID)
            : (null, null);

    private static void PatchSession(Session session, Scenario scenario)
    {
        if (session.Version >= Session.CURRENT_VERSION)
            return;
        session.UpdatePassedCheckpoints(scenario);
        session.Version = Session.CURRENT_VERSION;
    }
}
