/*
 * Has lines spoken through TTSService and checks either the sound or the request behind it. The
 * first test uses the test backend and gets a real clip; the others use a backend that records
 * requests and gives one fixed answer. Initialise has to finish before a clip is asked for, and
 * Finish runs the app until a task is done.
 */
using System.Text;
using Mirevo.App.Tests.Backend;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Synthesis;

namespace Mirevo.App.Tests.Voice.Synthesis;

public sealed class SpeakingTests : IDisposable
{
    private const string Anna = "Jenny-US";

    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void SomebodySaysALine()
    {
        using var backend = new TestBackend(_app, ContentFolder.Root);
        backend.Finish(Initialise(TTSProvider.Azure));
        var clip = backend.Finish(TTSService.GenerateAudioClip("Who is next?", Anna, [new("emotion", "cheerful")], "en-GB"))!;
        Assert.Equal(("AzureTTS", 24000, 1), (clip.Name, clip.Rate, clip.Channels));
        Assert.InRange(clip.Seconds, 0.5, 2);
    }

    /// <summary>
    /// The rows show the limits: intensity 2 becomes 1.2, volume 150 becomes 100 and rate 3 becomes
    /// 2.0. An intensity that is no number is left out, the emotion "none" gives the style "chat",
    /// and es-ES falls back to en-US.
    /// </summary>
    [Theory]
    [InlineData("emotion Cheerful, intensity 2", "fr-FR", """xml:lang="fr-FR" """, """style="cheerful" styledegree="1.2"><prosody volume="100" rate="1.0">""")]
    [InlineData("emotion sad, volume 150, rate 3", "en", """xml:lang="en" """, """style="sad"><prosody volume="100" rate="2.0">""")]
    [InlineData("emotion none, intensity x", "es-ES", """xml:lang="en-US" """, """style="chat"><prosody volume="100" rate="1.0">""")]
    public void MoodsStayWithinWhatSoundsNatural(string emotion, string language, string inLanguage, string asStyle)
    {
        string markup = AskToSay("Salt & pepper", language, emotion);
        // The expected text ends in a space only because a raw string cannot end in a quote right
        // before its closing quotes.
        Assert.Contains(inLanguage.Trim(), markup);
        Assert.Contains(asStyle, markup);
        Assert.Contains(">Salt &amp; pepper<", markup);
    }

    [Fact]
    public void AnotherServiceSpeaksForThoseWhomItKnows()
    {
        byte[] header = WavWriter.MakeHeader(rate: 24000, channels: 1); // Without the length: it speaks while it sends.
        using var backend = new RecordingBackend(_app, Encoding.ASCII.GetString(header) + new string('x', 200));
        Finish(Initialise(TTSProvider.OpenAI));
        ConfigManager.Set("TTS_OpenAI/apikey", "secret");
        // Points the service at the recording backend, where the request can be read afterwards.
        ConfigManager.Set("TTS_OpenAI/endpoint", $"{Keys.MirevoRegionalEndpoint.Value}/speech");
        // The 200 bytes after the header are 100 samples of 2 bytes.
        Assert.Equal(100, Finish(TTSService.GenerateAudioClip("Hello", Anna, [new("instruction", "Whisper.")], "de"))!.Length);
        Assert.Equal(
            """{"model":"gpt-4o-mini-tts","voice":"nova","input":"Hello","instructions":"Whisper.","response_format":"wav"}""",
            backend.Get("POST /speech").Body);
    }

    /// <summary>
    /// Finish takes only tasks with a result, so this adds one that carries no meaning.
    /// </summary>
    private static async Task<bool> Initialise(TTSProvider provider)
    {
        await TTSService.Initialise(provider);
        return true;
    }

    private T Finish<T>(Task<T> task)
    {
        _app.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Gives the markup that would be spoken. Emotion is a list such as "emotion sad, volume 150",
    /// where each part needs a name and a value with one space between.
    /// </summary>
    private string AskToSay(string text, string language, string emotion)
    {
        // This one answer serves each request: it is a valid token for the first, but no sound for
        // the second, hence the null clip below.
        using var backend = new RecordingBackend(_app, """{"data":{"accessToken":"token","region":"here","expiresInSeconds":600}}""");
        Keys.TextToSpeechHost.Set(Keys.MirevoRegionalEndpoint.Value);
        Finish(Initialise(TTSProvider.Azure));
        SerializableKeyValuePair[] pairs = [.. emotion.Split(", ").Select(static pair => pair.Split(' ')).Select(static pair => new SerializableKeyValuePair(pair[0], pair[1]))];
        Assert.Null(Finish(TTSService.GenerateAudioClip(text, Anna, pairs, language))); // What comes back is no sound.
        return backend.Get("POST /cognitiveservices/v1").Body;
    }
}
