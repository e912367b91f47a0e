namespace Mirevo.LanguageModel;

/// <summary>Whom the learner talks to.</summary>
public enum LLMConversationMode
{
    /// <summary>The people of a unit.</summary>
    Normal,
    AICoach,

    /// <summary>An audience with questions.</summary>
    QnA,
}
