namespace Mirevo.Voice.Access;

/// <summary>Where the speech service answers. The hosts are settings with their scheme, in which "{region}" stands for its part.</summary>
public static class SpeechHosts
{
    private const string ToTextHost = "wss://{region}.stt.speech.microsoft.com";
    private const string ToSpeechHost = "https://{region}.tts.speech.microsoft.com";

    /// <summary>Where speech becomes text.</summary>
    /// <param name="format">How much results tell.</param>
    public static Uri ToText(string region, string language, string format) => Make(
        Keys.SpeechToTextHost,
        ToTextHost,
        region,
        $"speech/recognition/conversation/cognitiveservices/v1?language={Uri.EscapeDataString(language)}&format={format}");

    /// <summary>Where text becomes speech.</summary>
    public static Uri ToSpeech(string region) => Make(Keys.TextToSpeechHost, ToSpeechHost, region, "cognitiveservices/v1");

    private static Uri Make(string key, string usual, string region, string path) =>
        new($"{ConfigManager.Get(key, usual)!.Replace("{region}", region)}/{path}");
}
