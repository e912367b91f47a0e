/*
 * Has OpenAI's speech endpoint speak a text and returns the WAV. TTSProviderBase.GenerateAudioClip
 * picks the voice and calls Speak, which writes the JSON request, reads key and endpoint from the
 * network settings and posts through the shared SpeechRequests. WithLength then fills in the
 * header of the answer. Failed requests and missing settings throw, and that caller logs them and
 * returns null.
 */
using System.Buffers.Binary;
using Newtonsoft.Json;

namespace Mirevo.Voice.Synthesis;

/// <summary>A service that is told in words how to say something.</summary>
internal sealed class OpenAITTSProvider : TTSProviderBase
{
    private const string UsualInstruction = "chat";

    public override TTSProvider ID => TTSProvider.OpenAI;

    protected override string ClipName => "OpenAITTS";

    protected override async Task<byte[]> Speak(
        string text, VoiceProvider voice, IReadOnlyList<SerializableKeyValuePair>? emotionData, string language)
    {
        // FindVoice passes on only a voice of this provider whose config exists and has a name, so
        // no null gets here.
        var config = (OpenAIVoiceProviderConfig)voice.Config!;
        // If there are several instructions the last one wins; a missing or blank one becomes
        // "chat" below.
        string? instruction = emotionData?.LastOrDefault(static pair => pair.Key == "instruction")?.Value;
        string body = JsonConvert.SerializeObject(new
        {
            model = config.Model,
            voice = config.Name,
            input = text,
            instructions = string.IsNullOrWhiteSpace(instruction) ? UsualInstruction : instruction,
            response_format = config.ResponseFormat,
        });
        string key = Setting(NetworkConnections.ApiKey(NetworkConnections.Service.TTS_OpenAI), "API key");
        string endpoint = Setting(NetworkConnections.EndPoint(NetworkConnections.Service.TTS_OpenAI), "endpoint");
        return WithLength(await SpeechRequests.Current.Post(new Uri(endpoint), key, body, "application/json"));
    }

    /// <summary>A service that sends while it speaks cannot know the length beforehand.</summary>
    private static byte[] WithLength(byte[] wav)
    {
        // With this layout "data" stands at bytes 36 to 39 and its length at 40 to 43: an answer
        // of 48044 bytes gets 48000 written there, in place. Any other layout, or an answer
        // without samples, goes back unchanged.
        const int Header = 44;
        if (wav.Length > Header && wav.AsSpan(Header - 8).StartsWith("data"u8))
            BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(Header - 4), wav.Length - Header);
        return wav;
    }

    private static string Setting(string? value, string name) => string.IsNullOrEmpty(value)
        ? throw new InvalidOperationException($"OpenAI TTS {name} is not configured")
        : value;
}
