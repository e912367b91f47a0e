using System.Collections;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Recognition;

/// <summary>
/// Hears the learner: every spoken answer, command and dictation starts here and gets its text from here. All events come
/// on the main thread.
/// </summary>
public sealed partial class SpeechRecognitionManager : Singleton<SpeechRecognitionManager>, ISpeechRecognition
{
    private const int LongestTake = 600;
    private const int MostEvents = 1000;

    private readonly SpeechRecognitionTelemetry _telemetry = new(MostEvents);
    private readonly TaskOrder _steps = new();
    private SpeechConfiguration _configuration = null!;
    private AudioRecordingManager? _recorder;
    private SpeechConnection? _connection;
    private Task? _connecting;
    private string? _languageOfFailure;
    private Exception? _failure;

    /// <summary>Somebody started it, and nobody stopped it since.</summary>
    private bool _isWanted;

    /// <summary>A take has begun, and not ended yet.</summary>
    private bool _isTaking;

    /// <summary>Changes with each start and stop, so that a start that takes long knows whether it is still meant.</summary>
    private int _turn;

    /// <summary>The same for connections.</summary>
    private int _attempt;

    public enum ListeningState
    {
        NotActive,
        Listening,
        Completed,
        Error,
    }

    /// <summary>The last one should match every language.</summary>
    public IReadOnlyList<LanguageModelMap> VoiceModels { get; init; } =
        [new("en-US", "en-US"), new("en", "en-GB"), new("fr", "fr-FR"), new("de", "de-DE"), new("*", "en-US")];

    public ListeningState State { get; private set; }

    /// <summary>The service cannot be reached, does not know the language, or failed; <see cref="Retry"/> tries again.</summary>
    public bool HasServiceFailed { get; private set; }

    /// <summary>It failed because it does not know the learner's language, so that trying again is no use.</summary>
    public bool IsLanguageUnknown => HasServiceFailed && _failure is NotSupportedException;

    /// <summary>The learner's, as the service calls it; null if it has no name for it.</summary>
    public string? ServiceLanguage => _configuration.GetAzureLanguageCode();

    public IReadOnlyList<string> PhrasesList
    {
        get => _configuration.PhrasesList;
        set
        {
            _configuration.SetPhrases(value);
            if (State == ListeningState.Listening)
                _connection?.Service.UpdatePhrasesAsync().Forget("Telling the speech service what may be said");
        }
    }

    /// <summary>Seconds to cut from the end of the take at the next stop, which sets it to 0 again.</summary>
    public float TrimDurationOnStop { get; set; }

    /// <summary>Switch it off when you are done with the take. Each start switches it on.</summary>
    public bool KeepFullRecording
    {
        get => Recorder.KeepFullRecording;
        set => Recorder.KeepFullRecording = value;
    }

    /// <summary>Somebody listens to more than commands, and has not stopped yet.</summary>
    public bool HasListener => _isTaking && KeepFullRecording;

    /// <summary>What was said between start and stop, once <see cref="WaitForTrimmingComplete"/> has ended.</summary>
    public AudioClip? AudioRecording => _recorder?.FullRecording;

    /// <summary>The last stop has done its work.</summary>
    public bool IsTrimmingComplete { get; private set; }

    /// <summary>False once the service has told everything that was said before the last stop.</summary>
    public bool MayHearMore => _connection is { Service.HasToldAll: false };

    // Found late: the microphone may be added after this.
    private AudioRecordingManager Recorder => _recorder ??= new AudioRecordingManager(
        MVMicrophone.Instance ?? throw new InvalidOperationException("The loaded scenes have no MVMicrophone."), LongestTake);

    /// <summary>It listens, or will again as soon as the service is back.</summary>
    public bool GoesOnListening => State == ListeningState.Listening || _isMissed;

    /// <summary>The learner says commands at any time, so listening never ends.</summary>
    private bool IsAlwaysListening => GoesOnListening && AppSettings.HearsCommands;

    /// <summary>
    /// Connects beforehand, so that listening starts at once, and anew after the language has changed. Failures are logged and
    /// remembered.
    /// </summary>
    public async Task InitAsync(string? languageCodeOverride = null)
    {
        bool listens = State == ListeningState.Listening;
        if (!_isWanted)
            _configuration.OverrideLanguageCode = languageCodeOverride;
        await ConnectIfNeeded();
        if (listens && State != ListeningState.Listening)
            await Listen(static () => { });
    }

    public async Task StartListeningAsync(string? languageCodeOverride = null)
    {
        if (IsAlwaysListening)
        {
            BeginTake();
            _connection?.Service.BeginAnewAsync().Forget("Listening to another answer");
        }
        if (_isWanted)
            return;
        _isWanted = true;
        _configuration.OverrideLanguageCode = languageCodeOverride;
        await Listen(BeginTake);
    }

    /// <summary>Goes on across frames: wait for <see cref="WaitForTrimmingComplete"/> before you take the recording.</summary>
    public void StopListening()
    {
        IsTrimmingComplete = false;
        if (!IsAlwaysListening)
        {
            Stop().Forget("Ending to listen");
            return;
        }
        _connection?.Service.EndTurnAsync().Forget("Asking for the last words");
        LeaveOutCommand();
        FinishTake();
    }

    public IEnumerator WaitForTrimmingComplete()
    {
        yield return Wait.While(() => !IsTrimmingComplete);
    }

    /// <summary>Connects anew with a new token, and goes on listening. What was said so far stays in the take.</summary>
    public void Retry()
    {
        HasServiceFailed = false;
        VoiceTokenManager.Instance.ClearCache();
        Disconnect();
        _isWanted = true;
        Listen(static () => { }).Forget("Listening again");
    }

    /// <summary>The languages that were set up for recognition.</summary>
    public string[] GetAvailableLanguageCodes() => _configuration.GetAvailableLanguageCodes();

    /// <summary>What happened on the way to the service.</summary>
    public DiagnosticsReport GetDiagnostics() => _telemetry.GetDiagnostics();

    protected override void OnCreate() => _configuration = new SpeechConfiguration(VoiceModels);

    protected override void OnEnable()
    {
        if (World.Services.Find<ISpeechRecognition>() is null)
            World.Services.Add<ISpeechRecognition>(this);
    }

    protected override void Update()
    {
        _connection?.Service.ProcessEvents();
        // What failed in one language may work in another.
        if (HasServiceFailed && _languageOfFailure != AppSettings.CurrentLanguageCode)
            HasServiceFailed = false;
        if (AppSettings.Features.VoiceAvailable == HasServiceFailed)
            AppSettings.Features.VoiceAvailable = !HasServiceFailed;
        ReturnIfMissed();
    }

    protected override void OnDisable()
    {
        World.Services.Remove(this);
        (_isWanted, _isMissed) = (false, false);
        Disconnect();
    }

    private async Task ConnectIfNeeded(bool isQuiet = false)
    {
        if (_connecting is not null)
            await _connecting;
        if (HasServiceFailed || _connection?.Serves(_configuration.GetAzureLanguageCode()) != true)
            await (_connecting = Connect(isQuiet));
    }

    private async Task Listen(Action prepare, bool isQuiet = false)
    {
        int turn = ++_turn;
        try
        {
            await _steps.Run(() =>
            {
                prepare();
                return Task.CompletedTask;
            });
            // Without leave to hear the learner, whoever waits for phrases gets none.
            if (AppSettings.VoiceRecognitionAllowed)
            {
                await ConnectIfNeeded(isQuiet);
                await _steps.Run(() => turn == _turn && _connection is { Service: var service } ? StartService(service) : Task.CompletedTask);
            }
            if (turn == _turn && !HasServiceFailed)
                (State, _isMissed) = (ListeningState.Listening, false);
        }
        catch (Exception error)
        {
            Fail($"StartListening failed: {error.Message}");
        }
    }

    private async Task Stop()
    {
        int turn = ++_turn;
        (_isWanted, _isMissed) = (false, false);
        State = ListeningState.Completed;
        try
        {
            await _steps.Run(StopService);
        }
        catch (Exception error)
        {
            MVLogger.Log($"[SpeechRecognitionManager] StopListening failed: {error.Message}", LogClassification.Error);
        }
        if (turn == _turn) // Otherwise it is that of the next answer.
            _configuration.OverrideLanguageCode = null;
        FinishTake();
    }

    private static async Task StartService(ISpeechToTextService service)
    {
        if (service.CurrentState != RecognitionState.Ready)
            await service.InitializeAsync();
        await service.StartRecognitionAsync();
    }

    private async Task StopService()
    {
        if (_connection is { Service: { CurrentState: not RecognitionState.Idle } service })
        {
            await service.StopRecognitionAsync(() => _isWanted);
            service.ResetState();
        }
        // The service may be gone while the microphone still records.
        _recorder?.StopRecording();
        while (_recorder is { IsRecording: true })
            await Task.Yield();
    }

    private void BeginTake()
    {
        _unfinished = null; // Of the answer before: it is told no further.
        _isTaking = Recorder.KeepFullRecording = true;
        Recorder.Reset();
    }

    private void FinishTake()
    {
        _recorder?.FinalizeRecording(TrimDurationOnStop);
        TrimDurationOnStop = 0;
        (_isTaking, IsTrimmingComplete) = (false, true);
    }

    private async Task Connect(bool isQuiet)
    {
        if (HasServiceFailed)
            VoiceTokenManager.Instance.ClearCache(); // It may have refused the token.
        Disconnect();
        int attempt = _attempt;
        try
        {
            var connection = await SpeechConnection.Open(this, Recorder, _configuration, _telemetry, isQuiet);
            if (attempt == _attempt)
                Adopt(connection);
            else
                connection.Dispose();
        }
        catch (Exception error)
        {
            if (attempt == _attempt)
                Fail($"Init failed: {error.Message}", error);
        }
        finally
        {
            _connecting = null;
        }
    }

    private void Adopt(SpeechConnection connection)
    {
        _connection = connection;
        HasServiceFailed = false;
        connection.Service.OnInterimResult += TellInterim;
        connection.Service.OnFinalResult += TellFinal;
        connection.Service.OnError += LoseService;
    }

    private void Fail(string message, Exception? error = null)
    {
        _failure = error;
        if (!HasServiceFailed)
            MVLogger.Log($"[SpeechRecognitionManager] {message}", LogClassification.Error);
        _languageOfFailure = AppSettings.CurrentLanguageCode;
        HasServiceFailed = true;
        if (_isWanted)
            (State, _isMissed) = (ListeningState.Error, true);
        _isWanted = false;
    }

    private void Disconnect()
    {
        _attempt++;
        _connection?.Dispose();
        (_connection, _unfinished) = (null, null);
        State = ListeningState.NotActive;
    }
}
