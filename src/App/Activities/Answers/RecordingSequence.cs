/*
 * Leads one answer of the learner from the set-up to the saved transcript. TimelineCR prepares the
 * avatars, interjections and slides, then shows the task and runs either the typing or the
 * recording timeline, as IsTyped says. A pass that ends with _hasBegun false is followed by a
 * voice check and a new look at the setting, and the task is shown again in the way chosen by
 * then. Commands reach the control panel through Invoke between OnCreate, which registers the
 * receiver, and PostTimelineCR or OnDestroy, which take it out again.
 */
using System.Collections;
using Mirevo.Activities.Answers.Addons;
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Reports;
using Mirevo.Avatars;
using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.UI.Typing;
using Mirevo.Voice.Recognition;

namespace Mirevo.Activities.Answers;

/// <summary>
/// People turn to the learner, who answers aloud, or types where the settings say so. Either way there is a take, a
/// transcript, and <see cref="OnRecordingFinished"/> for whoever looks at the answer.
/// </summary>
public sealed partial class RecordingSequence : Sequence, ICommand
{
    public const string DefaultTitleKey = "recordingTitle";
    public const string RemindersKey = "reminderPanel/text";

    /// <summary>The answer is there, with its take and its transcript. Nobody is told of skipped ones.</summary>
    public event Action? OnRecordingFinished;

    /// <inheritdoc cref="RecordingMoments.Initialised"/>
    public static event Action RecordingInitialised
    {
        // The world is looked up anew at each add and remove, here and in the two events below. A
        // handler has to be removed while the world in which it was added is still current, or the
        // removal goes to another world's moments.
        add => RecordingMoments.Of(World.Current).Initialised += value;
        remove => RecordingMoments.Of(World.Current).Initialised -= value;
    }

    /// <inheritdoc cref="RecordingMoments.Started"/>
    public static event Action RecordingStarted
    {
        add => RecordingMoments.Of(World.Current).Started += value;
        remove => RecordingMoments.Of(World.Current).Started -= value;
    }

    /// <inheritdoc cref="RecordingMoments.Stopped"/>
    public static event Action RecordingStopped
    {
        add => RecordingMoments.Of(World.Current).Stopped += value;
        remove => RecordingMoments.Of(World.Current).Stopped -= value;
    }

    public required RecordingControlPanel ControlPanel { get; init; }

    public required SlidesRecordingUI SlidesRecordingUI { get; init; }

    public required ReminderPanelUI ReminderPanel { get; init; }

    public required CountdownUI FloatingCountdownUI { get; init; }

    public required Button SkipRecordingButton { get; init; }

    public required DialogUI MagicWindowUI { get; init; }

    public required FreeformTypeInPanelManager FreeformTypeInPanelManager { get; init; }

    public required DialogUI TypeInDialogUI { get; init; }

    public required FreeformTypeInFormHandler FreeformTypeInFormHandler { get; init; }

    public RecordingData RecordingData { get; set; } = new();

    public string TakeID { get; set; } = "";

    public bool AllowSkip { get; set; }

    public bool SaveTranscriptToState { get; set; }

    /// <summary>
    /// Used only with SaveTranscriptToState. Two entries come from it: "answer" fills "answer" and
    /// "answerClear".
    /// </summary>
    public string TranscriptStateKey { get; set; } = "";

    public string Context { get; set; } = "";

    public string ContextId { get; set; } = "";

    public bool AppendToPreviousMetrics { get; set; }

    public bool IsConversation { get; set; }

    public bool ImmediateStart { get; set; }

    public bool SkipCountdown { get; set; }

    public bool DisableUI { get; set; }

    public bool AutoStop { get; set; }

    /// <summary>What the learner presents meanwhile; null for nothing.</summary>
    public Document? Slides { get; set; }

    /// <summary>Seconds.</summary>
    public float MaxSilence { get; set; }

    public string RecordingTitleKey { get; set; } = DefaultTitleKey;

    public string TypeInPanelTitleKey { get; set; } = "typeInPanelTitle";

    public NormalizeMode NormalizeMode { get; set; }

    public bool UseDynamicAnalytics { get; set; }

    /// <summary>
    /// Stored takes are searched by this text in FindTyped, so it must come out the same for the
    /// same question. It contains the localised title, so another language or another title makes
    /// another task. Without a StepVisit the name before the colon is empty, and without slides
    /// nothing follows the title.
    /// </summary>
    private string Task => $"{(NodeOwner as StepVisit)?.Node.Name}: {Localisation.GetText(TermOf(RecordingTitleKey))} {Slides?.RetrieveID}";

    /// <summary>Whom the learner talks to.</summary>
    public Avatar? IntendedWatcherAvatar { get; private set; }

    /// <summary>The body that the learner is in.</summary>
    private Avatar? CurrentlyEmbodiedAvatar { get; set; }

    private Avatar[] Listeners { get; set; } = [];

    /// <summary>The learner types. They may decide anew as long as they have not begun.</summary>
    public bool IsTyped { get; private set; }

    /// <summary>
    /// Compares the setting as it is now with the way in which this pass was started. It turns true
    /// when the setting is changed after IsTyped was read.
    /// </summary>
    private bool HasOtherWish => Keys.VoiceAlternativeInput.Value != IsTyped;

    /// <summary>False if the learner wants to answer in the other way, or has to.</summary>
    private bool _hasBegun;

    private static SpeechRecognitionManager? Speech => SpeechRecognitionManager.Instance;

    private static ReportManager? Reports => ReportManager.Instance;

    private static PerformanceAnalysisManager? LocalAnalysis => PerformanceAnalysisManager.Instance;

    public void Invoke(Command command)
    {
        // Start and stop are guarded by the panel's state, so a repeated command falls through and
        // does nothing. RecordingSkip gives up only the answer and depends on AllowSkip; SkipNode
        // asks for the whole step to be skipped and does not look at AllowSkip here.
        switch (command)
        {
            case Command.RecordingStart when ControlPanel.State != RecordingControlPanel.States.Recording:
                ControlPanel.OverrideStateToRecording();
                break;
            case Command.RecordingStop when ControlPanel.State == RecordingControlPanel.States.Recording:
                ControlPanel.OverrideStateToStopped();
                break;
            case Command.RecordingSkip:
                SkipRecording();
                break;
            case Command.SkipNode:
                RequestSkip();
                break;
        }
    }

    /// <summary>Does without the answer, if that is allowed.</summary>
    public void SkipRecording()
    {
        if (AllowSkip)
            ControlPanel.SkipRecording();
    }

    protected override void OnCreate()
    {
        Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        // The stop button on the slides strip ends the take through the control panel, the same
        // object that the commands act on.
        SlidesRecordingUI.Finished.Add(ControlPanel.StopRecording);
        IsTyped = Keys.VoiceAlternativeInput.Value;
        CommandsCentre.RegisterCommandReceiver(this);
    }

    protected override void OnDestroy()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        Settle();
    }

    protected override IEnumerator TimelineCR()
    {
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.RecordingSequenceEntered));
        yield return InitialiseCR();
        // Set to true before each pass, so the loop goes round again only if the flag was cleared
        // while the pass ran.
        for (_hasBegun = true; ; _hasBegun = true)
        {
            ShowTask();
            yield return IsTyped ? TypeInTimelineCR() : RecordingTimelineCR();
            if (_hasBegun)
                break;
            yield return VoiceCheck.RunAsync(Token);
            // Read after the check has finished, because ShowTask and the choice of the timeline
            // in the next pass both go by it.
            IsTyped = Keys.VoiceAlternativeInput.Value;
        }
        // Holds the sequence while a cut-in among the children is still speaking. With no cut-in
        // the pattern does not match, and the wait ends at once.
        yield return Wait.While(() => Object.FindInChildren<CutIn>() is { IsSpeaking: true });
    }

    protected override IEnumerator PostTimelineCR()
    {
        // This method is no iterator, so both calls run as soon as it is called, before the first
        // step of the base's enumerator. OnDestroy makes them again, also for a sequence that is
        // destroyed before it gets here, so both must bear being called twice.
        CommandsCentre.UnregisterCommandReceiver(this);
        Settle();
        return base.PostTimelineCR();
    }

    private IEnumerator InitialiseCR()
    {
        // With AppendToPreviousMetrics the reports are left as they are, and this answer adds to
        // them.
        if (!AppendToPreviousMetrics)
            Reports?.Initialise();
        var people = AvatarManager.Instance;
        IntendedWatcherAvatar = people?.GetAvatar(RecordingData.IntendedWatcherAvatar);
        CurrentlyEmbodiedAvatar = people?.GetCurrentlyEmbodiedAvatar();
        // Needed by the interjections further down, which are loaded for these listeners. Without
        // an avatar manager the list is empty and both avatars above are null.
        Listeners = people?.GetActiveAvatars(includeUser: false) ?? [];
        // Has to come before the takes are cleared below, or there would be nothing left to find.
        // In a conversation no earlier text is looked up.
        if (!IsConversation)
            _typedBefore = RecordingData.RecordingTakeData.FindTyped(TakeID, Task);
        if (RecordingData.ClearRecordingTakesBeforeRecording)
            RecordingData.RecordingTakeData.ClearRecordings();
        SaveTranscript(null);
        yield return RecordingData.Interjections.Load(RecordingData.InterjectionAudioData, Listeners);
        yield return PrepareSlides();
    }

    private void ShowTask()
    {
        // Chosen on each call, as IsTyped may have changed since the last pass. The heading is set
        // only if there is a watcher in whose body the learner is not; otherwise it keeps what it
        // had.
        AnswerPanel panel = IsTyped ? FreeformTypeInPanelManager : ControlPanel;
        panel.SetInstructions(TermOf(RecordingTitleKey));
        if (IntendedWatcherAvatar is { } watcher && watcher != CurrentlyEmbodiedAvatar)
            panel.Heading = Localisation.GetText("answerTo").Replace("{name}", watcher.Object.Name);
    }

    /// <param name="key">May hold placeholders.</param>
    private string TermOf(string key)
    {
        // An ID of "intro" and the key "recordingTitle" give "intro/recordingTitle". Only with a
        // current session does the term go through the state; without one it is returned as built.
        string term = $"{RecordingData.ID}/{key}";
        return ScenarioManager.Instance?.CurrentSession is null ? term : StateManagement.GetStateString(term);
    }

    private AnswerMeasure MakeMeasure() => UseDynamicAnalytics
        ? new ReportedMeasure(TakeID, ContextId, RecordingData.MaxResponseTime, (NodeOwner as StepVisit)?.Node.Name)
        : new LocalMeasure();

    /// <summary>The key with "Clear" behind it has only what may be judged.</summary>
    /// <param name="answer">Null at the beginning: what was said another time does not stand for an answer that is left out.</param>
    private void SaveTranscript(AnswerMeasure? answer)
    {
        // Does nothing unless saving is on and a session is running. Both entries are set before
        // the session is stored, so they are stored together.
        if (!SaveTranscriptToState || ScenarioManager.Instance is not { CurrentSession: { } session } units)
            return;
        // A null answer empties both entries. One that was only heard puts the "not understood"
        // text here, while the entry below still gets its clear transcript, or an empty text if
        // there is none.
        session.SetState(TranscriptStateKey, answer is { WasOnlyHeard: true } ? Localisation.GetText("dialog/notUnderstood/text") : answer?.Transcript ?? "");
        session.SetState($"{TranscriptStateKey}Clear", answer?.ClearTranscript ?? "");
        units.SaveCurrentSessionToLocalStorage();
    }
}
