/*
 * Checks the server's speech services from outside: voices over HTTP, recognition over a web
 * socket, and the settings in speech.json that point to other models and endpoints. Each test has
 * its own folder and server. Start also fetches the token that Say, Post and Listen need. To test
 * other settings, a test disposes the server, writes the file and calls Start again. Listen plays
 * the client's side of the recognition protocol and returns the answers up to the end of the turn.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices.Speech;
using NWaves.Features;

namespace Mirevo.LocalServices.Tests;

public sealed class SpeechTests : IAsyncLifetime
{
    private const string Line = "I would like to tell you about my last job.";

    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-speech-").FullName;
    private readonly HttpClient _client = new();
    /// <summary>
    /// Filled by the server, partly while a test is still waiting. Some tests look here for what
    /// the server did in the background.
    /// </summary>
    private readonly List<string> _log = [];
    private LocalServer _server = null!;

    /// <summary>
    /// In the data folder, so it outlasts a restart. The tests change it only between two servers.
    /// </summary>
    private string Settings => Path.Combine(_folder, "speech.json");

    public async ValueTask InitializeAsync() => await Start();

    public async ValueTask DisposeAsync()
    {
        _client.Dispose();
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task SpeechTakesATokenThatOpensNothingElse()
    {
        // Text that is no markup gets 400 and not 401, which shows that the token was accepted.
        // The same token is then refused for the courses, as the client does not send the API key
        // by default.
        Assert.Equal(HttpStatusCode.BadRequest, (await Post("no markup")).StatusCode);
        Assert.Equal(HttpStatusCode.Unauthorized, (await _client.GetAsync($"{_server.Address}/courses")).StatusCode);
        _client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", "another");
        Assert.Equal(HttpStatusCode.Unauthorized, (await Post("no markup")).StatusCode);
    }

    [Fact]
    public async Task MoodsAreHeard()
    {
        // The same line and voice, so only the style can move the pitch. If the sad one has 200
        // Hz, the cheerful one must lie between 230 and 260 Hz.
        float cheerful = MeanPitch(await Say(Line, "en-US-JennyNeural", "cheerful"));
        float sad = MeanPitch(await Say(Line, "en-US-JennyNeural", "sad"));
        Assert.InRange(cheerful / sad, 1.15f, 1.3f);
    }

    /// <summary>
    /// Nobody listens here: a sign counts as spoken if the line lasts as long as the one with its
    /// words written out, to within a tenth of a second.
    /// </summary>
    [Theory]
    [InlineData("en-US-JennyNeural", "Miller & Sons, 3 < 4.", "Miller and Sons, 3 is less than 4.")]
    [InlineData("fr-FR-DeniseNeural", "Martin & fils, 3 < 4.", "Martin et fils, 3 est plus petit que 4.")]
    public async Task SignsAreSpoken(string voice, string text, string inWords) =>
        Assert.Equal((await Say(inWords, voice)).Seconds, (await Say(text, voice)).Seconds, 0.1f);

    [Fact]
    public async Task TheFileForKeysIsReadByThisUserAloneAndAModelInItHearsOtherLanguages()
    {
        // Nothing in this class has written the file by now, so the server made it when it
        // started. Windows has no such file mode, and asking for it there would throw.
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(Settings) == (UnixFileMode.UserRead | UnixFileMode.UserWrite));
        // Without a model for this language, the server refuses the connection itself, before any
        // sound is sent.
        await Assert.ThrowsAsync<WebSocketException>(() => Listen("fr-FR"));

        string model = Path.Combine(_folder, "model.bin");
        TinyWhisperModel.Write(model);
        await _server.DisposeAsync();
        File.WriteAllText(Settings, $$"""{ "recognitionModel": "{{model}}" }""");
        await Start();

        // It has learned nothing, so what it understands is not said here.
        Assert.Equal(["turn.start", "speech.phrase", "turn.end"], (await Listen("fr-FR")).Where(static path => path != "speech.hypothesis"));
    }

    /// <summary>Keys go there, too.</summary>
    [Theory]
    [InlineData("localhost:11434/v1", "http")]
    [InlineData("192.168.0.5:11434/v1", "http")]
    [InlineData("chat.example.com/v1", "https")]
    [InlineData("chat.example.com:8443/v1", "https")]
    public async Task OnlyComputersNearbyAreTalkedToInTheClear(string written, string scheme)
    {
        // The addresses are written without a scheme, and the server has to add one. This computer
        // and one with a private address get http, names elsewhere get https, with or without a
        // port.
        await _server.DisposeAsync();
        File.WriteAllText(Settings, $$"""{ "chatEndpoint": "{{written}}", "chatModel": "small" }""");
        await Start();
        Assert.Equal($"{scheme}://{written}", _server.LanguageModel?.Address);
    }

    [Fact]
    public async Task AnEndpointThatDoesNotSpeakIsNamed()
    {
        await _server.DisposeAsync();
        // Nothing is expected to listen on this port, so the call fails at connecting and the
        // server has to answer in its place with 502. The line in the log must name the file in
        // which the endpoint is written.
        File.WriteAllText(Settings, """{ "voiceEndpoint": "http://127.0.0.1:1/speech", "voiceKey": "wrong" }""");
        await Start();

        var reply = await _client.PostAsJsonAsync(
            $"{_server.Address}/speech/openai", new { model = "any", voice = "alloy", input = Line, instructions = "", response_format = "wav" });

        Assert.Equal(HttpStatusCode.BadGateway, reply.StatusCode);
        Assert.Contains(_log, static line => line.Contains("speech.json"));
    }

    [Fact]
    public async Task ADamagedModelIsNamedOnceAndEnglishIsUnderstoodWithoutIt()
    {
        string model = Path.Combine(_folder, "model.bin");
        File.WriteAllText(model, "no model");
        await _server.DisposeAsync();
        File.WriteAllText(Settings, $$"""{ "recognitionModel": "{{model}}" }""");
        await Start();

        // French needs the model and is refused. English is then heard twice, and the path of the
        // model must still be in the log only once after all three attempts.
        await Assert.ThrowsAsync<WebSocketException>(() => Listen("fr-FR"));
        for (int i = 0; i < 2; i++)
            Assert.Equal("turn.end", (await Listen("en-US"))[^1]);
        Assert.Single(_log, line => line.Contains(model));
    }

    [Fact]
    public async Task AModelThatIsMissingComesByItselfAndGoesOnWhereItBrokeOff()
    {
        string model = Path.Combine(_folder, "ggml-base.bin"), original = Path.Combine(_folder, "original");
        TinyWhisperModel.Write(original);
        byte[] bytes = File.ReadAllBytes(original);
        // Serves no more than the given number of bytes, which stands for a connection that
        // breaks.
        using var web = new ModelWeb(bytes) { Most = bytes.Length / 2 };
        // The first round breaks off at half of the file, the second may go to its end. A new
        // server in between shows that the half was kept on disk.
        foreach (int most in new[] { bytes.Length / 2, bytes.Length })
        {
            web.Most = most;
            await _server.DisposeAsync();
            await Start(new ModelSource(web.MakeWay(), Convert.ToHexStringLower(SHA1.HashData(bytes))));
            // The model is fetched in the background, so the test looks every 20 ms, for about ten
            // seconds at most. If the line never comes, the loop just ends and the checks after it
            // decide.
            for (int i = 0; i < 500 && !_log.Exists(static line => line.Contains("speech model")); i++)
                await Task.Delay(20);
            // The file has its final name only once it is complete.
            Assert.Equal(most == bytes.Length, File.Exists(model));
            // Otherwise the line of the first round would end the wait of the second at once.
            _log.Clear();
        }
        // The first request begins at byte 0. The second must begin later, but not beyond the half
        // that had arrived; beginning at 0 again would mean that the half was lost.
        Assert.Equal(0, web.Starts[0]);
        Assert.InRange(web.Starts[1], 1, bytes.Length / 2);
        Assert.Equal(bytes, File.ReadAllBytes(model));
        Assert.Equal("turn.end", (await Listen("fr-FR"))[^1]);
    }

    [Fact]
    public async Task AModelThatCameDamagedIsThrownAway()
    {
        // All three bytes arrive, but their checksum cannot be "another".
        using var web = new ModelWeb([1, 2, 3]) { Most = 3 };
        await _server.DisposeAsync();
        await Start(new ModelSource(web.MakeWay(), "another"));
        for (int i = 0; i < 500 && !_log.Exists(static line => line.Contains("damaged")); i++)
            await Task.Delay(20);
        Assert.False(File.Exists(Path.Combine(_folder, "ggml-base.bin")));
        // Length throws if there is no such file, so the partial file must still exist and be
        // empty. The next attempt then has nothing damaged to continue from.
        Assert.Equal(0, new FileInfo(Path.Combine(_folder, "ggml-base.bin.part")).Length);
    }

    /// <summary>Recognisers that load while others hear: the library behind them shares its log.</summary>
    [Fact]
    public async Task SeveralAreHeardAtOnce()
    {
        // Three rounds of eight connections at the same time. Each of them must get to the end of
        // its turn.
        for (int i = 0; i < 3; i++)
            Assert.All(await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Listen("en-US"))), static heard => Assert.Equal("turn.end", heard[^1]));
    }

    /// <summary>Loud, and nobody speaks: a hum, a hiss, knocks.</summary>
    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(0, 1, 1)]
    [InlineData(0, 1, 0.1)]
    public async Task NoiseSaysNothing(float hum, float hiss, double share) =>
        Assert.Equal(["turn.start", "turn.end"], (await Listen("en-US", MakeNoise(3, hum, hiss, share))).Select(static answer => answer.Path));

    [Fact]
    public async Task APhraseEndsWithTheVoiceWhereItIsNeverQuiet()
    {
        var line = AudioFile.Load(Path.Combine(ContentFolder.Root, "speech", "anna_welcome.wav"));
        // The noise goes on for five seconds after the line has ended. A recogniser that waits for
        // silence would not find the end of the phrase.
        var room = MakeNoise(line.Seconds + 5, hum: 0.02f, hiss: 0.02f, share: 1);
        float[] sound = new float[room.Length], voice = new float[line.Length];
        room.Read(sound);
        line.Read(voice);
        // Sample is added to sample, so the recording must have the 16 kHz of the noise. The voice
        // begins with the first sample.
        for (int i = 0; i < voice.Length; i++)
            sound[i] += voice[i];
        var phrase = Assert.Single(await Listen("en-US", new AudioClip("room", sound, channels: 1, rate: 16000)), static answer => answer.Path == "speech.phrase").Body;
        // Offset and duration are in units of 100 ns: 2,000,000 and 30,000,000 put the end at 3.2
        // seconds. It may lie half a second before the end of the recording or 0.7 seconds after
        // it, far from the end of the noise.
        Assert.InRange(((long)phrase["Offset"]! + (long)phrase["Duration"]!) / 1e7, line.Seconds - 0.5, line.Seconds + 0.7);
    }

    [Fact]
    public async Task WithoutTheModelForVoicesWhateverIsLoudIsHeard()
    {
        await _server.DisposeAsync();
        // A content folder with nothing but an empty folder for units, so the server finds no
        // voice model in it. The recording that Listen sends still comes from the real content.
        Directory.CreateDirectory(Path.Combine(_folder, "units"));
        await Start(content: _folder);
        // Twice, because the missing model may be named only once.
        for (int i = 0; i < 2; i++)
            Assert.Contains("speech.phrase", await Listen("en-US"));
        Assert.Single(_log, static line => line.Contains("voice detector"));
    }

    /// <param name="share">Of each half second in which it is heard.</param>
    private static AudioClip MakeNoise(float seconds, float hum, float hiss, double share)
    {
        // The fixed seed gives the same noise on every run.
        var random = new Random(1);
        // Half a second is 8000 samples. With a share of 0.1, the first 800 of them sound, which
        // makes a knock of 50 ms twice a second; with 1 there is no pause.
        return new AudioClip("noise", [.. Enumerable.Range(0, (int)(seconds * 16000)).Select(i => i % 8000 >= 8000 * share
            ? 0
            : (0.3f * hum * MathF.Sin(i * 0.05f)) + (0.3f * hiss * ((2 * random.NextSingle()) - 1)))], channels: 1, rate: 16000);
    }

    private static float MeanPitch(AudioClip clip)
    {
        float[] samples = new float[clip.Length];
        clip.Read(samples);
        // Pieces of 50 ms, of which the quiet ones are left out, since pauses have no pitch.
        float[] pitches = [.. samples.Chunk(clip.Rate / 20)
            .Where(static piece => piece.Max() > 0.1f)
            .Select(piece => Pitch.FromAutoCorrelation(piece, clip.Rate, low: 100, high: 350))];
        // The mean of the middle half, so that wrong guesses at both ends do not count: of eight
        // pitches, the two lowest and the two highest are dropped. With fewer than two loud
        // pieces, Average has nothing to work on and throws.
        return pitches.Order().Skip(pitches.Length / 4).Take(pitches.Length / 2).Average();
    }

    /// <summary>
    /// Does not end the server before it. Whoever calls this a second time has to dispose that one
    /// first, because both would use the same folder.
    /// </summary>
    private async Task Start(ModelSource? model = null, string? content = null)
    {
        _server = await LocalServer.Start(new LocalServerOptions
        {
            DataFolder = _folder,
            ContentFolder = content ?? ContentFolder.Root,
            SpeechModel = model,
            Log = _log.Add,
        });
        // The key goes with this one request. Later ones carry only the token, which belongs to
        // the server just started and replaces the one before.
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{_server.Address}/voice/session_token?provider=azure");
        request.Headers.Add("apikey", "localhost");
        var reply = JsonNode.Parse(await (await _client.SendAsync(request)).Content.ReadAsStringAsync())!;
        _client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", (string?)reply["data"]!["accessToken"]);
    }

    private Task<HttpResponseMessage> Post(string markup) =>
        _client.PostAsync($"{_server.Address}/cognitiveservices/v1", new StringContent(markup, Encoding.UTF8, "application/ssml+xml"));

    private async Task<AudioClip> Say(string text, string voice, string style = "chat")
    {
        // The text is encoded so that "&" and "<" reach the voice as signs and do not break the
        // markup.
        var reply = await Post($"""
            <speak xmlns="http://www.w3.org/2001/10/synthesis" xmlns:mstts="https://www.w3.org/2001/mstts"><voice name="{voice}">
            <mstts:express-as style="{style}">{WebUtility.HtmlEncode(text)}</mstts:express-as></voice></speak>
            """);
        return AudioFile.Decode(await reply.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync(), voice);
    }

    /// <summary>Says a line, and gives the paths of all answers.</summary>
    private async Task<List<string>> Listen(string language) =>
        [.. (await Listen(language, AudioFile.Load(Path.Combine(ContentFolder.Root, "speech", "anna_welcome.wav")))).Select(static answer => answer.Path)];

    /// <param name="sound">At 16 kHz.</param>
    private async Task<List<(string Path, JsonNode Body)>> Listen(string language, AudioClip sound)
    {
        using var socket = new ClientWebSocket();
        // The socket does not share the client's headers, so the token is handed over here.
        socket.Options.SetRequestHeader("Authorization", $"{_client.DefaultRequestHeaders.Authorization}");
        string address = _server.Address.Replace("http:", "ws:");
        await socket.ConnectAsync(
            new Uri($"{address}/speech/recognition/conversation/cognitiveservices/v1?language={language}&format=simple"), CancellationToken.None);
        await Send("Path: speech.config\r\n\r\n{}"u8.ToArray(), WebSocketMessageType.Text);
        // The first two bytes give the length of the headers, high byte first: "Path: audio" has
        // 11 characters and the two line ends have 4, which makes 15.
        byte[] headers = [0, 15, .. "Path: audio\r\n\r\n"u8];
        await Send([.. headers, .. WavWriter.Write(sound)], WebSocketMessageType.Binary);
        // Headers without sound tell the server that the audio is over. Without this message, it
        // could go on waiting for more.
        await Send(headers, WebSocketMessageType.Binary);
        var answers = new List<(string Path, JsonNode Body)>();
        byte[] buffer = new byte[65536];
        // The end of the turn is the only way out besides an exception, so a server that never
        // sends it would keep the test waiting.
        while (answers.Count == 0 || answers[^1].Path != "turn.end")
        {
            // Each answer is read in one go and must fit into the buffer, as its pieces are not
            // put together.
            var message = await socket.ReceiveAsync(buffer, CancellationToken.None);
            string[] parts = Encoding.UTF8.GetString(buffer, 0, message.Count).Split("\r\n\r\n", 2);
            // The path must be the first header. What follows the first blank line is the JSON
            // body.
            answers.Add((parts[0].Split('\r')[0]["Path: ".Length..], JsonNode.Parse(parts[1])!));
        }
        return answers;

        Task Send(byte[] message, WebSocketMessageType type) =>
            socket.SendAsync(message, type, endOfMessage: true, CancellationToken.None);
    }
}
