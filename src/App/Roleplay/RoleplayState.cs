using Mirevo.LanguageModel;

namespace Mirevo.Roleplay;

/// <summary>Who says the first word.</summary>
public enum LLMConversationSpeaker
{
    AI,
    User,
}

/// <summary>What was said last in the free talk, and how far it has got. Each talk begins with a new one.</summary>
public sealed class RoleplayState
{
    public static RoleplayState Current => Stay.InUnit.Get<RoleplayState>();

    /// <summary>What the learner said or typed last.</summary>
    public string UserMessage { get; set; } = "";

    /// <summary>What of it may be quoted, if something was heard badly; null for all of it.</summary>
    public string? QuotableMessage { get; set; }

    /// <summary>The last reply.</summary>
    public IReadOnlyList<LLMConversationMessage> Messages { get; set; } = [];

    /// <summary>What an audience wants to know, in order.</summary>
    public IReadOnlyList<string> Questions { get; set; } = [];

    /// <summary>Who asks it; null before the first question.</summary>
    public QuestionRound? Round { get; set; }

    /// <summary>The help that came for this exchange, or for an earlier one.</summary>
    public HelpTips? Tips { get; set; }

    /// <summary>All that people said since the learner's last turn.</summary>
    public string LastWords { get; set; } = "";

    /// <summary>What somebody said last, with their name; null if nobody has said anything.</summary>
    public (string Name, string Text)? LastLine { get; set; }

    /// <summary>How many replies the learner has heard.</summary>
    public int CurrentExchangeId { get; set; }

    /// <summary>The other side has ended the talk.</summary>
    public bool LLMTerminatedChat { get; set; }

    /// <summary>The step is left by "restart".</summary>
    public bool RestartRequired { get; set; }

    public LLMConversationSpeaker FirstSpeaker { get; set; }

    /// <summary>The learner has the first word, and has not said it yet.</summary>
    public bool UserOpens => FirstSpeaker == LLMConversationSpeaker.User && CurrentExchangeId == 0;

    public static RoleplayState Begin(LLMConversationSpeaker firstSpeaker) =>
        Stay.InUnit.Keep(new RoleplayState { FirstSpeaker = firstSpeaker });
}
