namespace Mirevo.LanguageModel;

/// <summary>How the learner takes a turn in a free conversation. Settings have the names as they stand here.</summary>
public enum VoiceMode
{
    /// <summary>They speak at once, and have done when they fall silent.</summary>
    realTime,

    /// <summary>A button begins and ends it.</summary>
    turnBased,
}
