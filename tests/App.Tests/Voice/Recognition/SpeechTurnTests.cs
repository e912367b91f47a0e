/*
 * Plays whole turns of speech recognition against a socket that only notes what it is sent. The
 * constructor feeds ten seconds of silence from a file microphone through the recording manager
 * into the service. The tests run the app's frames so that sound flows, let the socket raise
 * messages or an error, and then compare the sent messages, the state or the results. Start must
 * come before sound is expected, and ProcessEvents before results are.
 */
using System.Text;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice.Recognition;

public sealed class SpeechTurnTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly Wire _wire = new();
    private readonly SpeechConfiguration _configuration = new([new LanguageModelMap("*", "en-US")]);
    private readonly AzureSpeechToTextService _service;

    public SpeechTurnTests()
    {
        // 160000 samples at 16000 a second make ten seconds, longer than any test here records.
        var recording = AudioClip.Silent("desk", length: 160000, channels: 1, rate: 16000);
        _app.World.Services.Add(new AudioRecorder(_app.World, new FileMicrophone(_app.World.Clock, recording)));
        var microphone = new SceneObject("Microphone").Add<MVMicrophone>();
        _service = new AzureSpeechToTextService(
            _wire, new AudioRecordingManager(microphone, 10), _configuration, new SpeechRecognitionTelemetry(1000), microphone, "here", "token");
    }

    /// <summary>
    /// The service goes first, while the app whose microphone it uses is still there.
    /// </summary>
    public void Dispose()
    {
        _service.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void EachTurnTellsWhatMayBeSaidAndBeginsItsSoundWithAHeader()
    {
        _configuration.SetPhrases(["yes|no", "maybe", "maybe", ""]);
        Start();
        _app.Run(0.1);
        Assert.Equal(["speech.config", "speech.context", "audio", "audio"], _wire.Sent.Take(4).Select(static message => message.Path));
        // The entry "yes|no" becomes two phrases, the second "maybe" is dropped as a duplicate and
        // the empty one is left out.
        Assert.Equal("""{"dgi":{"Groups":[{"Type":"Generic","Items":[{"Text":"yes"},{"Text":"no"},{"Text":"maybe"}]}]}}""", _wire.Sent[1].Body);
        // Only the first sound of a turn carries the WAV header of 44 bytes. A sample has 2 bytes,
        // so frames that differ by one sample give 42 to 46.
        Assert.InRange(_wire.Sent[2].Length - _wire.Sent[3].Length, 42, 46); // Frames differ by a sample.

        int before = _wire.Sent.Count;
        _wire.Receive("turn.end", "{}");
        _app.Run(0.1);
        // From here on only the new turn counts. It must repeat configuration and phrases under a
        // new request ID, and its sound must start with a header again, which the letters RIFF
        // show.
        var next = _wire.Sent[before..];
        Assert.Equal(["speech.config", "speech.context", "audio"], next.Take(3).Select(static message => message.Path));
        Assert.Equal(["RIFF", next[0].RequestID], [next[2].Body[..4], next[2].RequestID]);
        Assert.NotEqual(_wire.Sent[0].RequestID, next[0].RequestID);
    }

    [Fact]
    public void StoppingSendsTheLastSoundAndThenItsEndAndWaitsForTheLastWords()
    {
        Start();
        _app.Run(0.5);
        var stopping = _service.StopRecognitionAsync(static () => false);
        // The microphone's file would go on for these five seconds too, so the sum at the end also
        // shows that sound stops flowing once stopping begins.
        _app.Run(5); // As an old computer takes for a long sentence.
        Assert.False(stopping.IsCompleted);
        _wire.Receive("turn.end", "{}");
        Finish(stopping);
        // A sound message without any bytes tells the service that the sound is over, so it has to
        // be the last one.
        Assert.Equal(0, _wire.Sent[^1].Length);
        Assert.Equal(RecognitionState.Stopped, _service.CurrentState);
        // 16000 samples of 2 bytes make 32000 bytes a second. Half a second is 16000 bytes, and
        // the header's 44 add little more than a thousandth of a second.
        Assert.InRange(_wire.Sent.Sum(static message => message.Path == "audio" ? message.Length : 0) / 32000.0, 0.48, 0.56);
    }

    /// <summary>
    /// A null text stands for no result at all, as for broken JSON or an unknown path. NoMatch is
    /// different: it gives a final result with empty text, so a listener still learns that the
    /// phrase is over.
    /// </summary>
    [Theory]
    [InlineData("speech.hypothesis", """{"Text":"tell me"}""", "tell me", false)]
    [InlineData("speech.phrase", """{"RecognitionStatus":"Success","DisplayText":"Tell me."}""", "Tell me.", true)]
    [InlineData("speech.phrase", """{"RecognitionStatus":"NoMatch"}""", "", true)]
    [InlineData("speech.phrase", "no JSON", null, false)]
    [InlineData("speech.keyword", "{}", null, false)]
    public void MessagesBecomeResultsInTheNextFrame(string path, string body, string? text, bool isFinal)
    {
        var results = new List<AzureSpeechRecognitionResult>();
        _service.OnInterimResult += results.Add;
        _service.OnFinalResult += results.Add;
        _wire.Receive(path, body);
        // Receiving only queues a result. The handlers run inside ProcessEvents, on the caller's
        // side.
        Assert.Empty(results);
        _service.ProcessEvents();
        Assert.Equal(text is null ? [] : [(text, isFinal)], results.Select(static result => (result.Text, result.IsFinal)));
    }

    [Fact]
    public void AFloodOfResultsLosesTheNewest()
    {
        int count = 0;
        _service.OnInterimResult += _ => count++;
        // Nothing empties the queue during the loop, so it fills up at 100 and the other 50
        // messages are dropped.
        for (int i = 0; i < 150; i++)
            _wire.Receive("speech.hypothesis", """{"Text":"and"}""");
        _service.ProcessEvents();
        Assert.Equal(100, count);
    }

    [Fact]
    public void ALostConnectionIsToldOnceAndTheNextRecognitionConnectsAgain()
    {
        var errors = new List<string>();
        _service.OnError += errors.Add;
        Start();
        _wire.Lose();
        // The microphone keeps running for half a second after the loss. Sound that can no longer
        // be sent must not add a second error to the list.
        _app.Run(0.5);
        _service.ProcessEvents();
        Assert.Equal(["WebSocket error: Receive error: gone"], errors);

        _service.ResetState();
        Start();
        // Only ConnectAsync fills Connection, so these values prove that the service connected,
        // with the language that the star row gives.
        Assert.Equal(("here", "token", "en-US"), _wire.Connection);
    }

    private void Start()
    {
        Finish(_service.InitializeAsync());
        Finish(_service.StartRecognitionAsync());
    }

    /// <summary>
    /// Runs frames until the task is done, since its progress may depend on them. GetResult then
    /// throws the task's own exception, not one wrapped in an AggregateException.
    /// </summary>
    private void Finish(Task task)
    {
        _app.RunUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Length counts characters for text and bytes for sound.
    /// </summary>
    private sealed record Message(string Path, string RequestID, string Body, int Length);

    private sealed class Wire : IAzureSpeechWebSocket
    {
        public event Action<string, string>? OnTextMessage;

        /// <summary>
        /// Nothing here raises this event, so its handlers are not kept.
        /// </summary>
        public event Action<string, byte[]>? OnBinaryMessage { add { } remove { } }

        public event Action? OnConnected;

        public event Action<int, string>? OnDisconnected { add { } remove { } }

        public event Action<string>? OnError;

        public bool IsConnected { get; private set; } = true;

        public (string Region, string Token, string Language) Connection { get; private set; }

        public List<Message> Sent { get; } = [];

        public void Receive(string path, string body) => OnTextMessage?.Invoke(path, body);

        /// <summary>
        /// The flag falls before the error is raised, so a handler that looks at IsConnected
        /// already finds the connection gone.
        /// </summary>
        public void Lose()
        {
            IsConnected = false;
            OnError?.Invoke("Receive error: gone");
        }

        public Task ConnectAsync(string region, string accessToken, string language, string format)
        {
            (Connection, IsConnected) = ((region, accessToken, language), true);
            OnConnected?.Invoke();
            return Task.CompletedTask;
        }

        public Task SendTextMessageAsync(string path, string requestId, string contentType, string body)
        {
            Sent.Add(new Message(path, requestId, body, body.Length));
            return Task.CompletedTask;
        }

        public Task SendBinaryMessageAsync(string path, string requestId, string contentType, byte[] data)
        {
            // Latin1 turns each byte into exactly one character, so a header can be compared as
            // text.
            Sent.Add(new Message(path, requestId, Encoding.Latin1.GetString(data), data.Length));
            return Task.CompletedTask;
        }

        public Task CloseAsync() => Task.CompletedTask;

        public void Dispose()
        {
        }
    }
}
