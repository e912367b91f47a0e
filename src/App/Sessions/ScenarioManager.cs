using Mirevo.Core.Errors;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Sessions;

/// <summary>Turns the learner's choice into a running unit with its session, and takes it down again.</summary>
public sealed class ScenarioManager : Singleton<ScenarioManager>
{
    /// <summary>The reporting handler of the platform that manages headsets, where there is one.</summary>
    private const string DeviceManagement = "ArborxrReporting";

    private Scenario? _exercise;

    public ScenarioManager() => (Onboarding, Starting) = (new Onboarding(this), new SessionStart(this));

    /// <summary>All units of this application.</summary>
    public ScenarioManifest Manifest { get => Catalogue.Manifest; set => Catalogue = new UnitCatalogue(value); }

    public UnitCatalogue Catalogue { get; private set; } = new(new ScenarioManifest());

    public Onboarding Onboarding { get; }

    public SessionStart Starting { get; }

    public UnitTexts Texts { get; } = new();

    /// <summary>The unit that is played: not the chosen one while its onboarding runs.</summary>
    public UnitInfo? CurrentUnitInfo { get; private set; }

    /// <summary>What is played: another one than the unit's while an exercise plays within it.</summary>
    public Scenario? CurrentScenario => _exercise ?? UnitScenario;

    public Scenario? UnitScenario { get; private set; }

    public bool IsInExercise => _exercise is not null;

    public Session? CurrentSession { get; set; }

    /// <summary>Null until the learner has chosen.</summary>
    public LaunchSettings? LaunchSettings { get; private set; }

    /// <summary>Tells other programs what is played.</summary>
    internal JsonSessionStatusWriter Status => field ??= new JsonSessionStatusWriter(SessionFiles.Current.StatusPath);

    private static UserProfile? Profile => UserProfileManager.Instance?.UserProfile;

    /// <param name="session">What was saved of the unit, if anything.</param>
    /// <param name="restartUnit">Begins anew: the unit's progress drops to 0.</param>
    public void SetLaunchSettings(
        UnitInfo selectUnitInfo,
        CheckpointNode? selectedCheckpointNode = null,
        Session? session = null,
        bool playAllCheckpoints = false,
        bool restartUnit = false)
    {
        var selection = ContentTracker.Current;
        MVLogger.Log(
            $"[INTENT MV] ScenarioManager.SetLaunchSettings => unitInfo: {selectUnitInfo.ID}, checkpointNode: "
            + $"{selectedCheckpointNode?.Name}, assignmentID: {selection.SelectedAssignmentID}, "
            + $"unitID: {selection.SelectedUniquePathwayUnitID}, restartUnit: {restartUnit}",
            LogClassification.Step);
        LaunchSettings = new LaunchSettings
        {
            UnitInfo = selectUnitInfo,
            CheckpointNode = selectedCheckpointNode,
            Session = restartUnit ? null : session,
            IsRestart = restartUnit,
            PlayAllCheckpoints = playAllCheckpoints,
            AssignmentID = selection.SelectedAssignmentID,
            UnitID = selection.SelectedUniquePathwayUnitID,
        };
        if (restartUnit)
            Profile?.ModuleProgression.Set(selectUnitInfo.ID, session?.UnitID, session?.AssignmentID, 0, isSkipped: false);
    }

    /// <summary>Plays the current unit's graph; its session is there already.</summary>
    public async Task LaunchModuleAsync()
    {
        if (CurrentScenario is not { } scenario)
        {
            MVLogger.Log("No module info set", LogClassification.Error);
            return;
        }
        if (CurrentSession is not { } session)
        {
            MVLogger.Log("No session available to run - check called Prepare Session() first", LogClassification.Error);
            return;
        }
        MVLogger.Log($"Running scenario {scenario.ID}");
        Texts.Load(scenario);
        if (Keys.ScreenReader.Value && scenario.ScreenReaderBank is { } recordings)
            await FetchRecordings(recordings);
        await VoiceCheck.LookAgain();
        AppSettings.AppIsLaunching = false;
        await MVAsyncUtilities.Delay(500);
        if (CurrentSession != session)
            return; // The learner has left meanwhile.
        EventsManager.Broadcast(new UnitStartsEvent());
        StepSequencer.Instance?.PopToTopOfStackAndPlay(scenario.Graph.Value);
    }

    /// <summary>
    /// The learner confirmed that they want to go, or an error left them no other way. Outside of units that leads back to
    /// the menu, too.
    /// </summary>
    public void LeaveModule()
    {
        if (StepSequencer.Instance is not { CurrentGraph: { } launch } sequencer)
            return;
        MVLogger.Log("User quit module\n\n", LogClassification.Step);
        LeaveCurrentSession(sessionCompleted: false);
        ContentTracker.Current.OpenCourseOverview = false;
        ContentTracker.Current.ResetSelections();
        sequencer.AbortCurrentSequence();
        SystemUIManager.ForgetInterrupted();
        if (sequencer.InsideContent)
            sequencer.PopToTopOfStackAndPlay();
        else
            sequencer.ClearStackAndPlay(launch, startNodeID: "");
    }

    private static async Task FetchRecordings(ScreenReaderBank recordings)
    {
        SystemUIManager.ShowLoading();
        await ScreenReaderAssetsHandler.DownloadScreenReaderAssets_Async(recordings);
        SystemUIManager.HideLoading();
    }

    /// <summary>Lets go of the unit. Without being completed, its session stays as the last checkpoint saved it.</summary>
    public void LeaveCurrentSession(bool sessionCompleted)
    {
        if (CurrentSession is not { } session)
            return;
        MVLogger.Log($"Leaving current session, completion = {sessionCompleted}");
        if (sessionCompleted)
        {
            session.Complete();
            SaveCurrentSessionToLocalStorage();
            CheckpointReport.Send(session, session.LastPassedCheckpoint ?? "", (int)session.PercentageComplete());
            ReportingManager.GetAdditionalHandler(DeviceManagement)?.CompleteSession(session.ScenarioID!, null);
        }
        // The menu shows what other computers show, too: within the unit, a checkpoint counts as soon as it is reached.
        if (SessionFiles.Current.Read(SessionFiles.Current.PathOf(LocalSessionID.Of(session))) is { } kept)
            Profile?.ModuleProgression.SetFromSession(kept);
        if (!string.IsNullOrEmpty(Profile?.UserSessionConfig.ClassLearnerId)
            && AppSettings.SharedDevice
            && !ContentTracker.Current.IsPlayingCourse)
        {
            ReportingManager.Handler.SignOut();
            UserProfileManager.Instance?.Reset();
        }
        UnloadCurrentSession();
        AddressablesManager.Current.UnloadScenario();
    }

    /// <summary>People, views and texts are those of the exercise now; session and checkpoints stay those of the unit.</summary>
    public void BeginExercise(Scenario exercise)
    {
        _exercise = exercise;
        Texts.Load(exercise);
    }

    public void EndExercise()
    {
        if (!IsInExercise)
            return;
        _exercise = null;
        Texts.Load(UnitScenario!);
    }

    public void UnloadCurrentSession()
    {
        Stay.InUnit.End();
        CurrentSession = null;
        CustomisationsStorage.Current.Clear();
        if (CurrentScenario is { } scenario)
            Texts.Unload(scenario);
        MakeCurrent(null);
    }

    /// <summary>The current session if it has this id, else the saved one.</summary>
    public Session? GetSession(LocalSessionID localSessionId) =>
        CurrentSession is { } current && LocalSessionID.Of(current) == localSessionId
            ? current
            : SessionFiles.Current.Read(SessionFiles.Current.PathOf(localSessionId));

    /// <summary>Keeps the current session, and tells other programs how far it is.</summary>
    public void SaveCurrentSessionToLocalStorage()
    {
        if (CurrentSession is not { } session)
        {
            MVLogger.Log("currentSession is null", LogClassification.Error);
            return;
        }
        if (session.Completed)
            Status.CompleteSession(session.ScenarioID!, session.SecondsPlayed);
        else
            Status.UpdateSession(session.ScenarioID!, session.PercentageComplete(), session.SecondsPlayed);
        SessionFiles.Current.Save(session);
    }

    // The scenario is kept by itself: it is still needed when the unit's content has been released.
    internal void MakeCurrent(UnitInfo? unit) => (CurrentUnitInfo, UnitScenario, _exercise) = (unit, unit?.Scenario, null);

    protected override void OnCreate() => World.Services.Get<TermBook>().Set(Manifest.MakeTerms());

    protected override void OnStart() => ErrorHandlingManager.Instance?.SetAction(ErrorButtonType.LeaveUnit, LeaveModule);
}
