using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Recognition;

namespace Mirevo.Analysis.Local;

public enum AnalysisActionType
{
    Start,
    Stop,
    StartOnRecording,
    Pause,
    Resume,
    ResumeOnRecording,
}

/// <summary>
/// Measures an answer on this device, and judges it. Between a start and a stop, measuring may pause and go on; whoever
/// records the answer closes it with <see cref="UpdateResponseTime"/>.
/// </summary>
public sealed partial class PerformanceAnalysisManager : Singleton<PerformanceAnalysisManager>
{
    /// <summary>Seconds in which words may still come after the answer.</summary>
    private const float Farewell = 3;

    /// <summary>What is measured of answers that nobody judges.</summary>
    private static readonly AnalysisUIConfig _unjudged = new() { ID = "", UseSpeechRecognition = true, UseProsody = true };

    private AnalysisSegment? _segment;
    private SpeechRecognitionManager? _speech;

    /// <summary>Counts how often measuring began, for words that come late.</summary>
    private int _turn;

    /// <summary>Seconds that were answered before measuring went on.</summary>
    private float _wordsStart;

    /// <summary>Logs each result.</summary>
    public bool DebugResults { get; set; }

    /// <summary>The answer that is measured now, or was last.</summary>
    public AnalysisData? AnalysisData { get; private set; }

    /// <summary>Its voice; null if it was typed.</summary>
    public VoiceMetadata? VoiceMetadata { get; private set; }

    /// <summary>What answers are judged by; null if they are only kept.</summary>
    public AnalysisUIConfig? CurrentAnalysisUIConfig { get; private set; }

    public PitchDetection? PitchDetector => World.Scenes.Find<PitchDetection>();

    /// <summary>An answer has begun and was not stopped.</summary>
    public bool AnalysisInProgress { get; private set; }

    public bool IsPaused { get; private set; }

    private AnalysisUIConfig Config => CurrentAnalysisUIConfig ?? _unjudged;

    /// <param name="config">What the answer is judged by; a start without one keeps the last.</param>
    public void CallAnalysisAction(AnalysisActionType actionType, AnalysisUIConfig? config = null)
    {
        switch (actionType)
        {
            case AnalysisActionType.Start:
                CurrentAnalysisUIConfig = config ?? CurrentAnalysisUIConfig;
                if (IsPaused)
                    ResumeAnalysis();
                else
                    StartAnalysis();
                break;
            case AnalysisActionType.StartOnRecording:
                CurrentAnalysisUIConfig = config;
                break;
            case AnalysisActionType.Pause when AnalysisInProgress:
                UpdateResponseTime();
                IsPaused = true;
                break;
            case AnalysisActionType.Resume when AnalysisInProgress:
                ResumeAnalysis();
                break;
            case AnalysisActionType.Stop when AnalysisInProgress:
                UpdateResponseTime();
                (AnalysisInProgress, IsPaused) = (false, false);
                PostMeasurements();
                break;
        }
    }

    /// <summary>The answer is over, or rests. Its last words may still come.</summary>
    public void UpdateResponseTime()
    {
        if (_segment is null)
            return;
        _segment.Close();
        _segment = null;
        LetLastWordsCome(_turn).Forget("Waiting for the last words of an answer");
    }

    protected override void OnDestroy()
    {
        _segment?.Close();
        StopHearing();
    }

    private void StartAnalysis()
    {
        _segment?.Close();
        _segment = null;
        AnalysisData = new AnalysisData { Identifiable = CurrentAnalysisUIConfig };
        VoiceMetadata = null;
        Measure(goesOn: false);
    }

    private void ResumeAnalysis()
    {
        UpdateResponseTime();
        Measure(goesOn: true);
    }

    private void Measure(bool goesOn)
    {
        var data = AnalysisData!;
        data.AnalysisSessionCount++;
        _wordsStart = data.ResponseTime;
        (AnalysisInProgress, IsPaused) = (true, false);
        _turn++;
        StopHearing();
        if (Keys.VoiceAlternativeInput.Value)
            return;
        VoiceMetadata ??= new VoiceMetadata();
        if (Config.UseSpeechRecognition)
        {
            _speech = SpeechRecognitionManager.Instance;
            _speech?.OnFinalResultReceived += OnPhraseCompleted;
            _speech?.KeepFullRecording = true;
            if (CurrentAnalysisUIConfig is not null)
                _speech?.PhrasesList = PerformanceAnalysisHelper.GetKeywords(Config);
        }
        _segment = new AnalysisSegment(World, Config, data, VoiceMetadata);
        _segment.Open(goesOn);
    }

    private void OnPhraseCompleted(AzureSpeechRecognitionResult phrase)
    {
        AnalysisData!.Transcript += $"{phrase.Text} ";
        if (phrase.IsClear)
            AnalysisData.ClearTranscript += $"{phrase.Text} ";
        MVLogger.Log($"Transcript updated to: {AnalysisData.Transcript}", LogClassification.Transcript);
        VoiceMetadata?.WordTimings.AddRange(phrase.GetWordTimings().Select(Move));
    }

    /// <summary>Words are timed from where listening began, and samples from where the answer did.</summary>
    private WordTiming Move(WordTiming word) =>
        word with { StartTime = word.StartTime + _wordsStart, EndTime = word.EndTime + _wordsStart };

    private async Task LetLastWordsCome(int turn)
    {
        await World.Tasks.GameDelay(Farewell);
        if (turn == _turn)
            StopHearing();
    }

    private void StopHearing()
    {
        _speech?.OnFinalResultReceived -= OnPhraseCompleted;
        _speech = null;
    }
}
