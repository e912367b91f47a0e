namespace Mirevo.Core;

/// <summary>Something in a conversation or an exercise began, ended or was asked for.</summary>
public sealed record ActivityEvent(LearnerActivity Activity) : EventBase;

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
