namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Tells a cell of a table on a screen how a question was answered.</summary>
public abstract class ScoreAnimateAddon : ConversationAddon
{
    public string CorrectTrigger { get; set; } = "correct";

    public string IncorrectTrigger { get; set; } = "incorrect";

    protected string TriggerFor(bool answeredCorrectly) => answeredCorrectly ? CorrectTrigger : IncorrectTrigger;
}
