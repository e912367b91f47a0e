using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Conversations;

/// <summary>People ask, the learner chooses an answer, and they react to it.</summary>
public sealed class ConversationSequence : Sequence
{
    public required Conversation Conversation { get; set; }

    /// <summary>Questions that were answered well at the first try.</summary>
    public int Score { get; private set; }
}
