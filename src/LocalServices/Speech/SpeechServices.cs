using Mirevo.Engine.Hosting;

namespace Mirevo.LocalServices.Speech;

/// <summary>All that speaks and listens on this computer.</summary>
internal sealed class SpeechServices : IDisposable
{
    private readonly CancellationTokenSource _end = new();
    private readonly bool _fetchesModel;
    private readonly string _detector;
    private volatile bool _lacksDetector;

    public SpeechServices(LocalServerOptions options)
    {
        Settings = SpeechSettings.LoadOrMake(options.DataFolder, options.Log);
        Access = new SpeechAccess(Settings, Web);
        Recognisers = new Recognisers(new WhisperModel(Settings, options.DataFolder, options.Log));
        Voices = new Voices(options.ContentFolder);
        Log = options.Log;
        _detector = Path.Combine(options.ContentFolder, "hearing", "ggml-silero-v6.3.0.bin");
        string model = WhisperModel.FetchedIn(options.DataFolder);
        if (options.SpeechModel is not { } source || Settings is not { RecognitionModel: "", HasCloud: false } || File.Exists(model))
            return;
        _fetchesModel = true;
        _ = Task.Run(() => new ModelFetch(model, source, options.Log).Run(_end.Token)); // It logs whatever happens.
    }

    /// <summary>Whether anybody can say what was not recorded.</summary>
    public bool CanSpeak => Settings.HasCloud || Settings.VoiceEndpoint.Length > 0 || Voices.AreInstalled;

    /// <summary>Whether a learner is understood, at least in English, or will be soon.</summary>
    public bool CanHear => Settings.HasCloud || Recognisers.AreInstalled || _fetchesModel;

    public SpeechSettings Settings { get; }

    /// <summary>For the services that the learner has.</summary>
    public HttpClient Web { get; } = new(WebAccess.MakeHandler());

    public SpeechAccess Access { get; }

    public Recognisers Recognisers { get; }

    public Voices Voices { get; }

    public Action<string> Log { get; }

    /// <summary>For one microphone.</summary>
    public IVoiceDetector MakeDetector()
    {
        if (!_lacksDetector)
        {
            try
            {
                return new SileroDetector(_detector);
            }
            catch (Exception error) // The library throws nothing more particular.
            {
                _lacksDetector = true;
                Log($"Noise may be taken for speech, as the voice detector cannot be loaded: {error.Message}");
            }
        }
        return new LoudnessDetector();
    }

    public void Dispose()
    {
        _end.Cancel();
        Web.Dispose();
        Recognisers.Dispose();
    }
}
