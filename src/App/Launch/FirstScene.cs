/*
 * Builds the scene that holds the learner's rig, the managers, the trackers, the accessibility
 * tools and the screen for graph steps. Make reads the shared content and returns a template,
 * whose builder calls the private methods one after the other. The parts are not wired to each
 * other here, apart from a few values given at construction. Many find each other later through
 * their Instance, as ApplicationLauncher does with StepSequencer when it plays the launch graph.
 */
using Mirevo.Accessibility;
using Mirevo.Accounts;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Reports;
using Mirevo.Analysis.Trackers;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Core.Content;
using Mirevo.Core.Errors;
using Mirevo.DevTools.Mode;
using Mirevo.DevTools.Reports;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Recording;
using Mirevo.Dialogs.Speaking;
using Mirevo.Documents;
using Mirevo.Engine.Hosting;
using Mirevo.Journal;
using Mirevo.Menus.Behaviours;
using Mirevo.Menus.Hub;
using Mirevo.SceneStaging;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;
using Mirevo.UI.Keyboards;
using Mirevo.UI.Placement;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.Launch;

/// <summary>The scene that the application starts with: the learner's view and the managers.</summary>
public static class FirstScene
{
    /// <summary>
    /// The list must not be empty: ApplicationLauncher falls back to its first entry when the
    /// process arguments name no known option.
    /// </summary>
    public static SceneTemplate Make(IReadOnlyList<DeploymentOptions> options)
    {
        // Read once: the scene is built anew after each unit.
        var sounds = AudioBank.Load("sounds/bank.json");
        var units = ScenarioManifest.Load(ContentFolder.Root);
        var recordings = ContentFile.Read<ScreenReaderBank>("reader/mirevo.json");
        // The lambda captures the three loaded objects, so each build gets the same instances, and
        // a change made to one of them would still be there in the next scene.
        return new SceneTemplate("Main", _ => Build(options, sounds, units, recordings));
    }

    private static void Build(IReadOnlyList<DeploymentOptions> options, AudioBank sounds, ScenarioManifest units, ScreenReaderBank recordings)
    {
        AddPlace();
        AddManagers(options, sounds, units);
        AddTrackers();
        // Named by the same constant that CaptionsToggle passes to ScriptTarget.Find when it hides
        // the captions, so both sides have to go on using it.
        new SceneObject(CaptionsTarget.DEFAULT_CAPTIONS_ID).Add<CaptionsTarget>();
        new SceneObject("System popups").Add<SystemUIManager>();
        new SceneObject("Popups").Add<CommonUIManager>();
        new SceneObject("Menus").Add<ApplicationUI>();
        new SceneObject("Developers").Add<DebugModeController>();
        new SceneObject("Reports").Add<FeedbackTool>();
        AddAccessibility(recordings);
        AddSteps();
    }

    /// <summary>Where the learner is, with their view of it.</summary>
    private static void AddPlace()
    {
        // Add returns the component, and its Object leads back to the scene object, so the render
        // pipeline manager sits beside the rig.
        new SceneObject("Learner").Add<PlayerRigManager>().Object.Add(RenderPipelineAssetManager.Load());
        // Made before the rooms because EnvironmentManager is given it as its HoldingEnvironment.
        var menuRoom = new SceneObject("Backdrop");
        menuRoom.Add<Backdrop>();
        var rooms = new SceneObject("Rooms");
        rooms.Add(new EnvironmentManager { HoldingEnvironment = menuRoom });
        rooms.Add<CameraDirector>();
        rooms.Add<GazeTracking>();
        new SceneObject("Hooks").Add<HookManager>();
        new SceneObject("Camera locations").Add<CameraLocationsManager>();
    }

    private static void AddManagers(IReadOnlyList<DeploymentOptions> options, AudioBank sounds, ScenarioManifest units)
    {
        // All of these sit on one object. Those that need a value are constructed here with an
        // initializer, so it is set before the component is added; the others are made by Add
        // itself.
        var managers = new SceneObject("Managers");
        managers.Add<ExternalLaunchManager>();
        managers.Add<ErrorHandlingManager>();
        managers.Add(new ScenarioManager { Manifest = units });
        managers.Add<SessionTimer>();
        // Stands before ApplicationLauncher, whose OnCreate loads the profile through
        // UserProfileManager.Instance and would silently skip that if it were null.
        managers.Add<UserProfileManager>();
        managers.Add<AvatarManager>();
        managers.Add<AnimationManager>();
        managers.Add<DialogRecordingManager>();
        managers.Add<PDAManager>();
        managers.Add<DocumentManager>();
        managers.Add<SlidesManager>();
        managers.Add<PlayerSlidesRecorder>();
        managers.Add<SlidesControlVRRemote>();
        managers.Add<LicenseManager>();
        managers.Add<SignOutTimers>();
        managers.Add<ReportingUpdater>();
        managers.Add<SavingWatch>();
        // Its OnCreate and its launch routine use managers added above, among them the external
        // launch, the sessions and the profiles. Keep it below them.
        managers.Add(new ApplicationLauncher { KnownOptions = options });
        managers.Add(new AudioController { GeneralAudioBank = sounds });
        managers.Add<MVMicrophone>();
        managers.Add<SpeechRecognitionManager>();
        managers.Add<ReportManager>();
        // The type argument gives both branches a common type, so callers deal with MVInput
        // whichever was chosen. The choice is made again at each build.
        managers.Add<MVInput>(AppSettings.Features.VR ? new EngineXRInput() : new NoVR_Input());
    }

    /// <summary>What measures the learner's answers.</summary>
    private static void AddTrackers()
    {
        var trackers = new SceneObject("Trackers");
        trackers.Add<PerformanceAnalysisManager>();
        trackers.Add<PitchDetection>();
        // The only tracker here that is added switched off.
        trackers.Add(new VolumeDetector { Enabled = false });
        trackers.Add<SpeechRateDetection>();
        trackers.Add<ParticipationDetection>();
        trackers.Add<BodyLanguageCalculation>();
        trackers.Add<HeadMovementDetection>();
        trackers.Add<PowerPoseDetection>();
    }

    /// <summary>Ways to use all this without a mouse, or without seeing it.</summary>
    private static void AddAccessibility(ScreenReaderBank recordings)
    {
        var item = new SceneObject("Accessibility");
        item.Add<UINavigator>();
        // The keyboard gets an object of its own, together with its platform setup, while the
        // other tools share one.
        new SceneObject("Keyboard").Add<KeyboardManager>().Object.Add<InputFieldPlatformSpecificSetup>();
        item.Add<Magnifier>();
        item.Add<ButtonLabelManager>();
        // ApplicationLauncher hands this bank to the download of screen reader assets when the
        // screen reader is on.
        item.Add(new ScreenReaderManager { AppBank = recordings });
    }

    /// <summary>The screen on which the steps of the graphs show themselves.</summary>
    private static void AddSteps()
    {
        // The nesting is screen, then stage, then the steps, the progression controls and the
        // controllers. Whatever moves the screen, such as PositionForUser, therefore carries all
        // of them along.
        var screen = new SceneObject("Screen").Add<Canvas>();
        screen.Object.Add(new PositionForUser { FollowUser = true, FindsGaze = true });
        var stage = screen.AddChild<DialogStage>().Fill();
        stage.DimsAtLaunch = true;
        var steps = new SceneObject("Steps", stage.Object);
        steps.Add<Box>().Fill();
        // ApplicationLauncher plays the launch graph through StepSequencer.Instance with a null
        // check, so without this component the application would start and show no step, with no
        // error from that call.
        steps.Add<StepSequencer>();
        steps.Add<ShortcutController>();
        stage.AddChild<ProgressionControls>().Fill();
        // Takes its name from ControllerSpawnerNode, so a change of that constant reaches both.
        new SceneObject(ControllerSpawnerNode.Controllers, stage.Object).Add<Box>().Fill();
    }
}
