using System.Net;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Synthesis;

/// <summary>A service that speaks.</summary>
internal abstract class TTSProviderBase
{
    public abstract TTSProvider ID { get; }

    /// <summary>The name of the clips that it makes.</summary>
    protected abstract string ClipName { get; }

    /// <returns>Null after a failure, which is in the log.</returns>
    public async Task<AudioClip?> GenerateAudioClip(
        string text, VoiceProfile profile, IReadOnlyList<SerializableKeyValuePair>? emotionData, string language)
    {
        if (FindVoice(profile, ref language) is not { } voice)
        {
            MVLogger.Log($"{ID} config not found for voice: {profile.VoiceKey} and language: {language}", LogClassification.Error);
            return null;
        }
        try
        {
            return AudioUtility.ToAudioClip(await Speak(text, voice, emotionData, language), 0, ClipName);
        }
        catch (Exception error) when (
            error is HttpRequestException or InvalidOperationException or InvalidDataException or OperationCanceledException)
        {
            TTSService.IsMute |= error is HttpRequestException { StatusCode: HttpStatusCode.NotImplemented };
            MVLogger.Log($"Failed to generate audio clip: {error.Message}", LogClassification.Error);
            return null;
        }
    }

    /// <summary>Whether the service speaks as this person, in the language or at least in <see cref="TTSService.FallbackLanguage"/>.</summary>
    public bool Supports(VoiceProfile profile, string language) => FindVoice(profile, ref language) is not null;

    /// <returns>A WAV file.</returns>
    protected abstract Task<byte[]> Speak(
        string text, VoiceProvider voice, IReadOnlyList<SerializableKeyValuePair>? emotionData, string language);

    /// <param name="language">Changes to the one that is spoken.</param>
    private VoiceProvider? FindVoice(VoiceProfile profile, ref string language)
    {
        if (FindVoice(profile, language) is { } voice)
            return voice;
        if (FindVoice(profile, TTSService.FallbackLanguage) is not { } fallback)
            return null;
        language = TTSService.FallbackLanguage;
        return fallback;
    }

    private VoiceProvider? FindVoice(VoiceProfile profile, string language) => profile.Providers.FirstOrDefault(
        provider => provider.ProviderId == ID && provider.Config is { Name.Length: > 0 } && provider.Languages.Contains(language));
}
