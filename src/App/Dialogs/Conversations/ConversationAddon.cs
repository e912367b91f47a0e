using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Conversations;

/// <summary>Listens to a conversation and shows, counts or decides something. It lives as long as the step.</summary>
public abstract class ConversationAddon : StepAddon
{
    public ConversationSequence ConversationSequence { get; internal set; } = null!;

    protected override void OnStart() => ConversationSequence.OnAnswerGiven += ReceiveAnswer;

    protected override void OnDestroy() => ConversationSequence.OnAnswerGiven -= ReceiveAnswer;

    /// <param name="category">That of the answer.</param>
    /// <param name="answeredCorrectly">No answer to the question is better.</param>
    protected abstract void ReceiveAnswer(string category, string questionId, bool answeredCorrectly);
}
