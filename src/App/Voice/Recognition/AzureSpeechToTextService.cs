/*
 * Streams captured sound to the speech service over a connected web socket and hands the answers
 * to listeners. InitializeAsync comes first, then StartRecognitionAsync, which begins a turn and
 * starts the recorder; from there the recorder's and the socket's events drive the work until
 * StopRecognitionAsync. Answers and errors wait in two queues, and ProcessEvents has to be called
 * again and again to raise them, on its caller's thread. The Recording state is the gate for the
 * rest: in it alone captured sound goes out and the end of one turn begins another.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Recognition;

/// <summary>
/// Recognition by the speech service. Each turn tells it who speaks and what may be said, and carries the sound. The service
/// may end a turn while somebody speaks; the next one then begins at once.
/// </summary>
public sealed class AzureSpeechToTextService : ISpeechToTextService
{
    private const string Area = "AzureSpeechToTextService";
    /// <summary>
    /// With this many results waiting, the queue refuses new ones, so the oldest stay and the
    /// latest are lost until ProcessEvents makes room.
    /// </summary>
    private const int MostResults = 100;
    private const int MostErrors = 50;

    /// <summary>Seconds in which the service tells the last words. Old computers need four for a long sentence.</summary>
    private const double LongestFarewell = 10;

    /// <summary>The same while somebody else wants to be heard.</summary>
    private const double HurriedFarewell = 2;

    /// <summary>
    /// Only Connect runs through it. It learns of success from the socket's OnConnected, and of
    /// failure from socket errors and from steps that end in Fail.
    /// </summary>
    private readonly CircuitBreaker _breaker = new(failureThreshold: 3);
    private readonly RecognitionStateMachine _state = new();
    private readonly EventQueue<AzureSpeechRecognitionResult> _results = new(MostResults);
    private readonly EventQueue<string> _errors = new(MostErrors);
    private readonly IAzureSpeechWebSocket _webSocket;
    private readonly AudioRecordingManager _recorder;
    private readonly SpeechConfiguration _configuration;
    private readonly SpeechRecognitionTelemetry _telemetry;
    private readonly Component _host;
    private readonly string _region;
    private readonly string _accessToken;

    private string _requestID = "";
    private bool _isFirstAudioChunk;
    /// <summary>
    /// A copy, so that UpdatePhrasesAsync can tell what this turn was told from what the
    /// configuration holds now.
    /// </summary>
    private string[] _phrasesOfTurn = [];
    /// <summary>
    /// Completed by the service's "turn.end" and replaced by each BeginTurn. Before the first turn
    /// it is not complete, so HasToldAll is false then.
    /// </summary>
    private TaskCompletionSource _turnEnd = new();

    /// <summary>The end of a turn that was asked for while others followed.</summary>
    private Task? _endedTurn;

    /// <param name="webSocket">Connected already. It stays the caller's.</param>
    /// <param name="region">With the token, for another connection if this one is lost.</param>
    /// <param name="host">Its routines capture the sound.</param>
    public AzureSpeechToTextService(
        IAzureSpeechWebSocket webSocket,
        AudioRecordingManager recorder,
        SpeechConfiguration configuration,
        SpeechRecognitionTelemetry telemetry,
        Component host,
        string region,
        string accessToken)
    {
        _webSocket = webSocket;
        _recorder = recorder;
        _configuration = configuration;
        _telemetry = telemetry;
        _host = host;
        _region = region;
        _accessToken = accessToken;
        _recorder.OnAudioDataCaptured += OnAudioDataCaptured;
        _webSocket.OnConnected += _breaker.RecordSuccess;
        _webSocket.OnTextMessage += OnWebSocketMessage;
        _webSocket.OnError += OnWebSocketError;
        _webSocket.OnDisconnected += OnWebSocketClose;
    }

    public event Action<AzureSpeechRecognitionResult>? OnInterimResult;

    public event Action<AzureSpeechRecognitionResult>? OnFinalResult;

    public event Action<string>? OnError;

    public RecognitionState CurrentState => _state.CurrentState;

    /// <summary>
    /// After EndTurnAsync it looks at the turn that was ended, otherwise at the current one. The
    /// current one alone would not do: while recording, "turn.end" begins another turn at once,
    /// whose end is open again.
    /// </summary>
    public bool HasToldAll => (_endedTurn ?? _turnEnd.Task).IsCompleted;

    /// <summary>
    /// A socket that is connected already is used as it is. A failure leaves the Error state and is
    /// thrown on to the caller.
    /// </summary>
    public async Task InitializeAsync()
    {
        _state.Transition(RecognitionState.Initializing);
        _telemetry.RecordEvent("InitializeStarted");
        try
        {
            if (!_webSocket.IsConnected)
                await _breaker.ExecuteAsync(Connect);
            _state.Transition(RecognitionState.Ready);
            _telemetry.RecordEvent("InitializeCompleted");
        }
        catch (Exception error)
        {
            Fail("InitializeFailed", error);
            throw;
        }
    }

    public async Task StartRecognitionAsync()
    {
        _state.Transition(RecognitionState.Connecting);
        _telemetry.RecordEvent("RecognitionStarted");
        _endedTurn = null;
        try
        {
            // The configuration and the phrases go out before the state is Recording, thus before
            // any sound of this turn.
            await BeginTurn();
            _state.Transition(RecognitionState.Recording);
            _recorder.KeepFullRecording = true;
            // Only after the change to Recording, since sound that is captured in another state is
            // dropped.
            Capture();
            _telemetry.RecordEvent("RecognitionRecording");
        }
        catch (Exception error)
        {
            Fail("RecognitionStartFailed", error);
            throw;
        }
    }

    public async Task StopRecognitionAsync(Func<bool> isHurried)
    {
        _telemetry.RecordEvent("RecognitionStopping");
        _endedTurn = null;
        try
        {
            // The state stays Recording until the recorder has finished; otherwise
            // OnAudioDataCaptured would drop the last piece.
            _recorder.StopRecording();
            while (_recorder.IsRecording)
                await Task.Yield(); // Its last piece comes in the next frame.
            // Before the turn is ended, so that the "turn.end" which answers it begins no further
            // turn.
            _state.Transition(RecognitionState.Stopping);
            await SendAudio([]);
            double start = _host.World.Clock.RealTime;
            // The limit is asked for anew in each round. If isHurried turns true after 3 s, the
            // wait ends at once, as 3 is past the 2 s allowed then; if it stays false, it may last
            // 10 s. A lost connection ends it too, and running out of time is no error.
            while (_webSocket.IsConnected && !_turnEnd.Task.IsCompleted
                && _host.World.Clock.RealTime - start < (isHurried() ? HurriedFarewell : LongestFarewell))
                await Task.Yield();
            _state.Transition(RecognitionState.Stopped);
            _telemetry.RecordEvent("RecognitionStopped");
        }
        catch (Exception error)
        {
            Fail("RecognitionStopFailed", error);
            throw;
        }
    }

    /// <summary>
    /// Drops the results that still wait and goes on under a new request, while the recorder runs
    /// on. Does nothing unless recording.
    /// </summary>
    public Task BeginAnewAsync()
    {
        if (CurrentState != RecognitionState.Recording)
            return Task.CompletedTask;
        _endedTurn = null;
        _results.Clear();
        return BeginTurn(); // Answers to an earlier one are dropped.
    }

    public async Task EndTurnAsync()
    {
        if (CurrentState != RecognitionState.Recording)
            return;
        // Kept before sending: "turn.end" may arrive while the send is awaited, and the next turn
        // then puts another source in _turnEnd.
        _endedTurn = _turnEnd.Task;
        await SendAudio([]);
    }

    /// <summary>
    /// Phrases are compared in their order, so the same ones rearranged count as a change, too. The
    /// new ones are sent by BeginTurn when the service answers with "turn.end".
    /// </summary>
    public async Task UpdatePhrasesAsync()
    {
        // A turn knows only what it was told at its start: let the service end this one.
        if (CurrentState == RecognitionState.Recording && !_phrasesOfTurn.SequenceEqual(_configuration.PhrasesList))
            await SendAudio([]);
    }

    public void ResetState() => _state.ForceState(RecognitionState.Idle, "session ended");

    /// <summary>
    /// Results come in the order of their arrival, errors after them. An event leaves its queue
    /// before its listeners are called: it is gone if nobody listens, and if a listener throws, the
    /// later ones wait for the next call.
    /// </summary>
    public void ProcessEvents()
    {
        while (_results.TryDequeue(out var result))
            (result.IsFinal ? OnFinalResult : OnInterimResult)?.Invoke(result);
        while (_errors.TryDequeue(out string? error))
            OnError?.Invoke(error);
    }

    public void Dispose()
    {
        _state.ForceState(RecognitionState.Idle, "disposed");
        _recorder.OnAudioDataCaptured -= OnAudioDataCaptured;
        _webSocket.OnConnected -= _breaker.RecordSuccess;
        _webSocket.OnTextMessage -= OnWebSocketMessage;
        _webSocket.OnError -= OnWebSocketError;
        _webSocket.OnDisconnected -= OnWebSocketClose;
    }

    private void Capture() => _host.StartRoutine(_recorder.StartRecordingAsync());

    /// <summary>
    /// Without a language code it throws, which InitializeAsync turns into the Error state.
    /// </summary>
    private Task Connect() => _configuration.GetAzureLanguageCode() is { } language
        ? _webSocket.ConnectAsync(_region, _accessToken, language, AzureSpeechProtocol.SimpleFormat)
        : throw new InvalidOperationException("No valid language model found in configuration");

    private async Task BeginTurn()
    {
        // These fields change before the first await, so that a piece of sound captured while the
        // texts are being sent already belongs to the new turn and gets its own header.
        _requestID = AzureSpeechProtocol.NewRequestId();
        _isFirstAudioChunk = true;
        _turnEnd = new TaskCompletionSource();
        _phrasesOfTurn = [.. _configuration.PhrasesList];
        await SendText(AzureSpeechProtocol.Config, AzureSpeechProtocol.BuildConfigMessage());
        if (_phrasesOfTurn.Length > 0)
            await SendText(AzureSpeechProtocol.Context, AzureSpeechProtocol.BuildContextMessage(_phrasesOfTurn));
    }

    private Task SendText(string path, string body) =>
        _webSocket.SendTextMessageAsync(path, _requestID, AzureSpeechProtocol.Json, body);

    private void OnAudioDataCaptured(byte[] audioData)
    {
        if (CurrentState == RecognitionState.Recording && _webSocket.IsConnected)
            SendAudio(audioData).Forget("Sending what the microphone hears");
    }

    /// <summary>No samples end the turn.</summary>
    private async Task SendAudio(byte[] audioData)
    {
        byte[] payload = audioData;
        // The service gets one WAV header per turn, in front of its first samples. An empty
        // message neither gets one nor uses up the flag. The metric below leaves the header out: a
        // first piece of 3200 bytes is sent with the header but counted as 3200.
        if (_isFirstAudioChunk && audioData.Length > 0)
        {
            _isFirstAudioChunk = false;
            payload = [.. WavWriter.MakeHeader(AudioFormat.AzureStandard.SampleRate, channels: 1), .. audioData];
        }
        try
        {
            await _webSocket.SendBinaryMessageAsync(AzureSpeechProtocol.Audio, _requestID, AzureSpeechProtocol.Wave, payload);
            _telemetry.RecordMetric("AudioChunkSize", audioData.Length);
            _telemetry.IncrementCounter("AudioChunksSent");
        }
        catch (Exception error)
        {
            // Not thrown on: a failed send reaches the listeners through OnError, and
            // StopRecognitionAsync still goes on to its wait.
            _errors.Enqueue($"Audio send failed: {error.Message}");
        }
    }

    private void OnWebSocketMessage(string path, string body)
    {
        switch (path)
        {
            case AzureSpeechProtocol.Hypothesis:
                // A body that cannot be read gives null and is skipped, as is a hypothesis without
                // text.
                if (AzureSpeechProtocol.ReadBody<SpeechHypothesis>(body) is { Text: not null } hypothesis)
                    Add(new AzureSpeechRecognitionResult(hypothesis), "InterimResult");
                break;
            case AzureSpeechProtocol.Phrase:
                if (AzureSpeechProtocol.ReadBody<SpeechPhrase>(body) is { } phrase)
                    AddPhrase(new AzureSpeechRecognitionResult(phrase));
                break;
            case AzureSpeechProtocol.TurnEnd:
                _telemetry.RecordEvent("TurnEnd");
                // Must come before BeginTurn, which replaces the source: the other way round, the
                // new turn would count as ended and the old one never would.
                _turnEnd.TrySetResult();
                if (CurrentState == RecognitionState.Recording)
                    BeginTurn().Forget("Beginning another turn");
                break;
        }
    }

    private void AddPhrase(AzureSpeechRecognitionResult phrase)
    {
        // A phrase that was not understood is queued as well. Listeners then get a final result
        // with an empty text, and telemetry records its status as the name.
        Add(phrase, phrase.Succeeded ? "FinalResult" : phrase.RecognitionStatus);
        if (phrase.Succeeded)
            _telemetry.RecordMetric("Confidence", phrase.GetConfidence());
    }

    private void Add(AzureSpeechRecognitionResult result, string name)
    {
        _results.Enqueue(result);
        _telemetry.RecordEvent(name);
    }

    private void OnWebSocketError(string error)
    {
        Log.Error(Area, $"WebSocket error: {error}");
        _errors.Enqueue($"WebSocket error: {error}");
        _breaker.RecordFailure();
        _telemetry.RecordEvent("WebSocketError", ("error", error));
    }

    private void OnWebSocketClose(int statusCode, string reason)
    {
        _telemetry.RecordEvent("WebSocketClosed", ("statusCode", $"{statusCode}"), ("reason", reason));
        // Only while recording is a closed connection an error for listeners. While stopping, the
        // wait for the last words sees it by itself.
        if (CurrentState == RecognitionState.Recording)
            _errors.Enqueue($"The speech service ended the connection: {statusCode} {reason}");
    }

    private void Fail(string name, Exception error)
    {
        // Logged before the change to Error, so that the three transitions shown are those that
        // led to the failure.
        Log.Error(Area, $"{name}, after {string.Join(", ", _state.TransitionHistory.TakeLast(3))}", error);
        _state.Transition(RecognitionState.Error, error.Message);
        _telemetry.RecordEvent(name);
        _breaker.RecordFailure();
    }
}
