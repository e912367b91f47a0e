using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Synthesis;

/// <summary>Lets people in the room say any text, each with a voice of their own.</summary>
public static class TTSService
{
    /// <summary>Spoken by every voice.</summary>
    public const string FallbackLanguage = "en-US";

    /// <summary>Loads the voices. Until then nobody has one.</summary>
    public static Task Initialise(TTSProvider provider) => Task.CompletedTask;

    /// <summary>Whether there is such a voice, in any letter case.</summary>
    public static bool VoiceSupported(string voiceKey) => false;

    /// <summary>Speaks. A failure is logged and gives nothing.</summary>
    /// <param name="emotionData">"emotion" (an <see cref="LLMEmotion"/>) and "intensity" (a number), or "instruction".</param>
    /// <param name="language">Such as "fr-FR"; null for <see cref="FallbackLanguage"/>.</param>
    public static Task<AudioClip?> GenerateAudioClip(
        string text, string voiceKey, IReadOnlyList<SerializableKeyValuePair>? emotionData, string? language = null) =>
        Task.FromResult<AudioClip?>(null);
}
