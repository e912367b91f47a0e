/*
 * Turns a text, a voice and optional emotion data into speech markup and has the current speech
 * requests return the audio bytes.
 */
namespace Mirevo.Voice.Synthesis;

/// <summary>The speech service, which knows moods.</summary>
internal sealed class AzureTTSProvider : TTSProviderBase
{
    public override TTSProvider ID => TTSProvider.Azure;

    protected override string ClipName => "AzureTTS";

    protected override Task<byte[]> Speak(
        string text, VoiceProvider voice, IReadOnlyList<SerializableKeyValuePair>? emotionData, string language)
    {
        var emotion = emotionData is null ? null : AzureEmotionData.Map(emotionData);
        // An emotion whose style the voice lacks is still passed on, with hasStyle false.
        bool hasStyle = emotion is not null && voice.Emotions.Contains(emotion.Style, StringComparer.OrdinalIgnoreCase);
        return SpeechRequests.Current.Speak(SpeechMarkup.Write(text, voice.Config!.Name, language, emotion, hasStyle));
    }
}
