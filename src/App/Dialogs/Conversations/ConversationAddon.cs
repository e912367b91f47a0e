namespace Mirevo.Dialogs.Conversations;

/// <summary>Listens to a conversation and shows, counts or decides something. It lives as long as the step.</summary>
public abstract class ConversationAddon : Component
{
    public ConversationSequence ConversationSequence { get; internal set; } = null!;
}
