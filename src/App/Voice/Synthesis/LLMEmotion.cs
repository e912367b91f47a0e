namespace Mirevo.Voice.Synthesis;

/// <summary>How somebody feels while they answer. Language models and speech services know the names as they stand here.</summary>
public enum LLMEmotion
{
    angry,
    cheerful,
    excited,
    friendly,
    hopeful,
    sad,
    shouting,
    terrified,
    unfriendly,

    /// <summary>Nothing in particular.</summary>
    chat,
}
