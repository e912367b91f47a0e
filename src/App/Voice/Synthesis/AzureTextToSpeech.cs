namespace Mirevo.Voice.Synthesis;

/// <summary>A voice of the speech service.</summary>
/// <param name="VoiceName">What the service calls it, such as "en-GB-SoniaNeural".</param>
/// <param name="VoiceLanguage">Such as "en-GB".</param>
public sealed record AzureTTSVoice(string VoiceName, string VoiceLanguage)
{
    /// <summary>Null for a plain voice.</summary>
    public AzureVoiceEmotionData? EmotionalParameter { get; init; }
}

/// <summary>Speaks with the service's own voices, which need no voice bank.</summary>
public static class AzureTextToSpeech
{
    private static readonly Dictionary<string, string> _defaultVoices = new()
    {
        ["en-GB"] = "en-GB-SoniaNeural",
        ["en-US"] = "en-US-JennyNeural",
        ["fr-FR"] = "fr-FR-DeniseNeural",
        ["de-DE"] = "de-DE-KatjaNeural",
    };

    private static readonly string[] _british =
        ["Sonia", "Libby", "Abbi", "Bella", "Hollie", "Olivia", "Ryan", "Alfie", "Elliot", "Ethan", "Noah", "Oliver", "Thomas"];

    private static readonly string[] _american =
        ["Ava", "Jenny", "Emma", "Jane", "Aria", "Sara", "Nancy", "Andrew", "Brian", "Guy", "Davis", "Jason", "Tony", "Brandon"];

    private static readonly Dictionary<string, AzureTTSVoice> _voices = _british.Select(static name => (name, name, "en-GB"))
        .Concat(_american.Select(static name => ($"{name}-US", name, "en-US")))
        .Concat([("JacquelineFR", "Jacqueline", "fr-FR"), ("HenriFR", "Henri", "fr-FR")])
        .ToDictionary(static one => one.Item1, static one => new AzureTTSVoice($"{one.Item3}-{one.Item2}Neural", one.Item3));

    /// <returns>Null if there is no such voice.</returns>
    public static AzureTTSVoice? GetAzureTTSVoiceById(string id) => _voices.GetValueOrDefault(id);

    /// <summary>A woman who speaks the language, or American English.</summary>
    public static AzureTTSVoice GetDefaultVoice(string languageCode) =>
        _defaultVoices.TryGetValue(languageCode, out string? name) ? new AzureTTSVoice(name, languageCode) : GetDefaultVoice("en-US");

    /// <returns>A WAV file; null after a failure, which is in the log.</returns>
    public static async Task<byte[]?> SynthesizeWav(string text, AzureTTSVoice voice)
    {
        string markup = SpeechMarkup.Write(
            text, voice.VoiceName, voice.VoiceLanguage, voice.EmotionalParameter, hasStyle: voice.EmotionalParameter is not null);
        try
        {
            return await SpeechRequests.Current.Speak(markup);
        }
        catch (Exception error) when (error is HttpRequestException or InvalidOperationException or OperationCanceledException)
        {
            MVLogger.Log($"Failed to synthesize Azure TTS WAV: {error.Message}", LogClassification.Error);
            return null;
        }
    }
}
