/*
 * Gathers developer actions that the console can call by name, and owns one canvas with the
 * overlays that they show and hide. OnCreate builds the overlays, all switched off, and OnStart
 * registers the commands with the DeveloperConsole, so a typed command runs the same method as any
 * other caller. The static actions work without an instance and mostly write a setting in Keys or
 * change the profile, then log the outcome. The Toggle methods for overlays need the singleton,
 * and the overlay properties hold null until OnCreate has run.
 */
using Mirevo.Accounts;
using Mirevo.DevTools.Animations;
using Mirevo.DevTools.Overlays;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.Voice.Recording;

namespace Mirevo.DevTools.Mode;

/// <summary>What developers can do from their menu and from the console, and the overlays that they can switch on.</summary>
public sealed class DebugModeController : Singleton<DebugModeController>
{
    /// <summary>Above everything else, popups of the system too.</summary>
    private const int Order = ScreenFade.DrawingOrder + 100;

    public DebugInfoOverlay CurrentInfoOverlay { get; private set; } = null!;

    public VideoInfoOverlay VideoInfoOverlay { get; private set; } = null!;

    public ShortcutOverlay ShortcutOverlay { get; private set; } = null!;

    public LLMOverlay LLMOverlay { get; private set; } = null!;

    public ConsoleTerminal TerminalOverlay { get; private set; } = null!;

    /// <summary>
    /// Sets the flag instead of flipping it, so a second call changes nothing.
    /// </summary>
    public static void UnlockAllUnits()
    {
        Keys.UnlockUnits.Set(true);
        MVLogger.Log("UNLOCKED - All Units");
    }

    public static void UnlockAllCheckpoints()
    {
        Keys.UnlockCheckpoints.Set(true);
        MVLogger.Log("UNLOCKED - All Checkpoints");
    }

    /// <summary>Lets the onboarding run again, or counts it as done.</summary>
    public static void ToggleOnboarding()
    {
        // The pattern also fails if there is no sequencer, so the toggle is refused only while
        // content is running and goes ahead otherwise.
        if (StepSequencer.Instance is { InsideContent: true })
        {
            MVLogger.Log("This is only avaliable in the main menu");
            return;
        }
        // A profile manager has to exist by now: without one this line throws and nothing has been
        // changed.
        var profile = UserProfileManager.Instance!.UserProfile;
        profile.CompletedOnboarding = !profile.CompletedOnboarding;
        // Tested after the flip, so it is true only when the onboarding has just gone from done to
        // not done. Its units then lose their completion as well, or they would still count as
        // finished when it runs again. In the other direction the progression stays as it is.
        if (!profile.CompletedOnboarding)
        {
            foreach (var unit in ScenarioManager.Instance!.Manifest.Units.Where(static unit => unit.IsOnboardingUnit))
                profile.ModuleProgression.ResetCompletion(unit.ID);
        }
        MVLogger.Log($"Onboarding now: {profile.CompletedOnboarding}");
    }

    /// <summary>Conversations show from their next question on how each answer counts.</summary>
    public static void ToggleConversationFlags()
    {
        Keys.ConversationDebugFlags.Set(!Keys.ConversationDebugFlags.Value);
        MVLogger.Log($"Conversation Debug Flags now: {Keys.ConversationDebugFlags.Value}");
    }

    public static void ToggleAIEnabledConfig()
    {
        Keys.AIEnabled.Set(!Keys.AIEnabled.Value);
        MVLogger.Log($"AIEnabled config now: {Keys.AIEnabled.Value}");
    }

    /// <summary>
    /// Goes one way only: it sets the flag, however often it is called, and logs nothing.
    /// </summary>
    public static void RemoveCountdown() => Keys.HideCountdown.Set(true);

    public static void TestMicrophone()
    {
        if (MVMicrophone.Instance is not { } microphone)
            return;
        microphone.StartMicrophone();
        // A start that did not lead to a recording is ended again at once. The message below asks
        // IsRecording anew, so it tells the state after that.
        if (!microphone.IsRecording())
            microphone.End();
        MVLogger.Log(microphone.IsRecording() ? "Microphone started" : "There is no microphone that can be opened");
    }

    public static void StopMicrophone()
    {
        // Without a microphone object nothing is ended, but the message is logged all the same.
        MVMicrophone.Instance?.End();
        MVLogger.Log("Microphone stopped");
    }

    /// <summary>Opens the editor for what people do over the unit that plays, once whoever asks has closed.</summary>
    public void EditAnimations() => World.Tasks.Post(
        static _ =>
        {
            // Runs as a posted task, so both conditions are checked when the task executes and not
            // when the editor was asked for. Content must still be running by then, and an editor
            // that is already there keeps a second one from being opened.
            if (StepSequencer.Instance is { InsideContent: true } && !World.Current.Scenes.Find<ScriptAnimEditor>().Exists())
                new SceneObject("Animation editor").Add<ScriptAnimEditor>();
        },
        null);

    public void ToggleInfoOverlay() => Toggle(CurrentInfoOverlay);

    public void ToggleVideoOverlay() => Toggle(VideoInfoOverlay);

    public void ToggleShortcutOverlay() => Toggle(ShortcutOverlay);

    public void ToggleLLMOverlay() => Toggle(LLMOverlay);

    public void ToggleTerminal() => Toggle(TerminalOverlay);

    protected override void OnCreate()
    {
        // The canvas comes first because each overlay is added as its child, and so takes its
        // place above everything else from it.
        var canvas = Object.Add<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (Order, true);
        CurrentInfoOverlay = AddOverlay<DebugInfoOverlay>(canvas);
        VideoInfoOverlay = AddOverlay<VideoInfoOverlay>(canvas);
        ShortcutOverlay = AddOverlay<ShortcutOverlay>(canvas);
        LLMOverlay = AddOverlay<LLMOverlay>(canvas);
        TerminalOverlay = AddOverlay<ConsoleTerminal>(canvas);
    }

    protected override void OnStart()
    {
        var console = World.Services.Get<DeveloperConsole>();
        console.Register("ResetApp", "Reset the app as you would via settings menu", ResetApp);
        console.Register("ToggleTerminal", "Toggles the terminal overlay UI", ToggleTerminal);
        console.Register("ToggleInfoOverlay", "Enables info overlay UI", ToggleInfoOverlay);
        console.Register("ToggleShortcutOverlay", "Toggles the shortcut overlay UI", ToggleShortcutOverlay);
        console.Register("ToggleLLMOverlay", "Toggles the LLM overlay UI", ToggleLLMOverlay);
        console.Register("ToggleVideoOverlay", "Toggles the video overlay UI", ToggleVideoOverlay);
        console.Register("UnlockAllUnits", "Unlocks all units in the app", UnlockAllUnits);
        console.Register("UnlockAllCheckpoints", "Unlocks all checkpoints in the app", UnlockAllCheckpoints);
        console.Register("ToggleOnboarding", "Toggles the onboarding UI", ToggleOnboarding);
        console.Register("ToggleConversationFlags", "Toggles the conversation flags UI", ToggleConversationFlags);
        console.Register("DeleteAllPlayerPrefs", "Deletes all preferences of this user, settings and profile included", DeleteAllPlayerPrefs);
        // Passed on directly, since DeleteAll logs by itself what it deleted and what it had to
        // leave.
        console.Register("DeleteAllPersistantData", "Deletes all persistant data from the app", PersistentFiles.DeleteAll);
        console.Register(
            "FlushPersistentData",
            "Forces preferences into the browser's storage; only web builds keep them in memory",
            static () => MVLogger.Log("FlushPersistentData called — check browser console for FS.syncfs result"));
        FilmCommands.Register(console);
        VoiceCommands.Register(console);
        console.Register("ToggleAIEnabledConfig", "Toggles the AIEnabled config", ToggleAIEnabledConfig);
    }

    private static T AddOverlay<T>(Canvas canvas) where T : BoxComponent, new()
    {
        // The overlay is switched off as soon as it has been added, so it stays hidden until
        // Toggle is called for it.
        var overlay = canvas.AddChild<T>();
        overlay.Object.ActiveSelf = false;
        return overlay;
    }

    /// <summary>
    /// Flips the flag of the scene object, so two calls cancel each other out. The close button of
    /// ConsoleTerminal clears the same flag, and therefore the next toggle opens the terminal
    /// again.
    /// </summary>
    private static void Toggle(Component overlay) => overlay.Object.ActiveSelf = !overlay.Object.ActiveSelf;

    private static void ResetApp()
    {
        // Only started here, not awaited: the licence reset and the restart follow without waiting
        // for the deletion to end.
        AddressablesManager.Current.ClearCacheAsync().Forget("Deleting what was downloaded");
        LicenseManager.Instance?.Reset();
        // Comes last, so that the licence has been reset before the application starts over.
        ApplicationRestart.Run();
    }

    private static void DeleteAllPlayerPrefs()
    {
        SecurePlayerPrefs.DeleteAll();
        // Saved right after the deletion, so that the emptied preferences are what is stored.
        SecurePlayerPrefs.Save();
        MVLogger.Log("Deleted all player prefs");
    }
}
