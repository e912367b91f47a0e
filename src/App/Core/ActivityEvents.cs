namespace Mirevo.Core;

/// <summary>Something in a conversation or an exercise began, ended or was asked for.</summary>
public sealed record ActivityEvent(LearnerActivity Activity) : EventBase;

/// <summary>The language model answered, or failed to.</summary>
public sealed record LLMPostResponseReceiveEvent(bool RequestSuccessful) : EventBase;

public enum LearnerActivity
{
    LLMTriggered,
    RecordingSequenceEntered,
    RecordingVoiceStarted,
    RecordingVoiceEnded,
    WatchSequenceStarted,
    Ending,
    RecordingTypingStarted,
    RecordingTypingEnded,
    LLMConversationActionClicked,
    LLMConversationTerminateClicked,
    LLMConversationHelpMeClicked,
    LLMConversationReportClicked,
}
