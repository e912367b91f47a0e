namespace Mirevo.LanguageModel;

/// <summary>What a free conversation does at the moment.</summary>
public enum ConversationActionType
{
    /// <summary>It waits for the language model.</summary>
    Apicall,

    /// <summary>The learner speaks.</summary>
    Record,
    HelpScreen,

    /// <summary>People say what the language model answered.</summary>
    DynamicPlayer,

    /// <summary>People say what is written for them.</summary>
    ScriptedPlayer,
    QnAPlayer,
}
