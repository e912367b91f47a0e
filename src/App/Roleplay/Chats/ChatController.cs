using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Speaking;
using Mirevo.Sessions;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Roleplay.Chats;

public enum ChatState
{
    /// <summary>Nothing that the panel knows of.</summary>
    Default,

    /// <summary>It is the learner's turn.</summary>
    Record,
    Recording,
    Thinking,
    Speaking,
    Finishing,
    Typing,
}

/// <summary>Follows a talk that is made of steps: they tell what happens, and its panel shows that.</summary>
public sealed class ChatController(ChatRecordingUI panel) : Controller
{
    private const string UserRequestedFinish = "USER_REQUESTED_FINISH";

    /// <summary>Reference pixels that the panel needs below captions.</summary>
    private const float CaptionsHeight = 155;

    private CaptionsTarget? _captions;

    public ChatState CurrentChatState { get; private set; }

    /// <summary>The learner wants to end the talk, which the next step can read.</summary>
    public static void Finish()
    {
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.Ending));
        ScenarioManager.Instance?.CurrentSession?.SetState(UserRequestedFinish, "true");
    }

    protected override void OnCreate()
    {
        panel.SetState(ChatState.Default);
        ScenarioManager.Instance?.CurrentSession?.SetState(UserRequestedFinish, "false");
        EventsManager.Subscribe<ActivityEvent>(UpdateState);
        ProgressionControls.ShowControls = false; // The panel lies where they would be.
        if (AppSettings.Features.VR)
            return;
        _captions = ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID) as CaptionsTarget;
        _captions?.Adjust2DPosition(new Vector2(0, CaptionsHeight));
    }

    protected override void OnDestroy()
    {
        EventsManager.Unsubscribe<ActivityEvent>(UpdateState);
        ProgressionControls.ShowControls = true;
        if (_captions.Exists())
            _captions.ResetPositionToOriginal();
    }

    private static ChatState StateAfter(LearnerActivity activity) => activity switch
    {
        LearnerActivity.LLMTriggered or LearnerActivity.RecordingVoiceEnded => ChatState.Thinking,
        LearnerActivity.RecordingSequenceEntered => ChatState.Record,
        LearnerActivity.RecordingVoiceStarted => ChatState.Recording,
        LearnerActivity.WatchSequenceStarted => ChatState.Speaking,
        LearnerActivity.Ending => ChatState.Finishing,
        LearnerActivity.RecordingTypingStarted => ChatState.Typing,
        _ => ChatState.Default,
    };

    /// <summary>Nothing follows the end.</summary>
    private void UpdateState(ActivityEvent happening)
    {
        if (CurrentChatState == ChatState.Finishing)
            return;
        CurrentChatState = StateAfter(happening.Activity);
        panel.SetState(CurrentChatState);
    }
}
