namespace Mirevo.Voice.Access;

/// <summary>Where the speech service answers. The hosts are settings with their scheme, in which "{region}" stands for its part.</summary>
public static class SpeechHosts
{
    /// <summary>Where speech becomes text.</summary>
    /// <param name="format">How much results tell.</param>
    public static Uri ToText(string region, string language, string format) => Make(
        Keys.SpeechToTextHost,
        region,
        $"speech/recognition/conversation/cognitiveservices/v1?language={Uri.EscapeDataString(language)}&format={format}");

    /// <summary>Where text becomes speech.</summary>
    public static Uri ToSpeech(string region) => Make(Keys.TextToSpeechHost, region, "cognitiveservices/v1");

    private static Uri Make(TextSetting host, string region, string path) =>
        new($"{host.Value.Replace("{region}", region)}/{path}");
}
