using Newtonsoft.Json;

namespace Mirevo.Dialogs.Conversations;

/// <summary>One of the answers to a question.</summary>
public sealed record ConversationAnswer
{
    /// <summary>In place of a question's id: the conversation ends and begins again.</summary>
    public const string Restart = "RESTART";

    /// <summary>In place of a question's id: the conversation ends.</summary>
    public const string Stop = "STOP";

    public enum FeedbackOptions
    {
        None,

        /// <summary>Advice follows the reply.</summary>
        Post,

        /// <summary>Advice comes before the reply.</summary>
        Pre,
    }

    /// <summary>The section that replies to it.</summary>
    public string ScriptSectionID { get; init; } = "";

    /// <summary>Those with the highest score of their question are right.</summary>
    public int Score { get; init; }

    public string Category { get; init; } = "";

    public FeedbackOptions FeedbackUIOptions { get; init; }

    /// <summary>The question that follows; empty for the next one.</summary>
    public string NextQuestion { get; init; } = "";

    /// <summary>Advice takes the place of a reply: it leads back to the question until that is answered well, and counts for nothing.</summary>
    [JsonIgnore]
    public bool IsOnlyAdvice => FeedbackUIOptions == FeedbackOptions.Pre && ScriptSectionID.Length == 0;
}
