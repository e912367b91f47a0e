using System.Runtime.CompilerServices;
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
    /// <summary>Seconds in which words may still come after the answer, unless a slow recogniser needs longer.</summary>
    private const float Farewell = 3;

    /// <summary>What is measured of answers that nobody judges.</summary>
    private static readonly AnalysisUIConfig _unjudged = new() { ID = "", UseSpeechRecognition = true, UseProsody = true };

    /// <summary>The last answer that was judged by what a file says, with its results.</summary>
    private readonly ConditionalWeakTable<AnalysisUIConfig, AnalysisUIConfig> _judged = [];

    /// <summary>That of the answer, or of its last part. Words may still come when it has stopped.</summary>
    private AnswerMeasurement? _measurement;
    private bool _isMeasuring;
    private bool _hasBegunListening;

    /// <summary>Logs each result.</summary>
    public bool DebugResults { get; set; }

    /// <summary>The answer that is measured now, or was last.</summary>
    public AnalysisData? AnalysisData { get; private set; }

    /// <summary>Its voice; null if it was typed.</summary>
    public VoiceMetadata? VoiceMetadata { get; private set; }

    /// <summary>What the answer is judged by, with its own results; null if it is only kept.</summary>
    public AnalysisUIConfig? CurrentAnalysisUIConfig { get; private set; }

    public PitchDetection? PitchDetector => World.Scenes.Find<PitchDetection>();

    /// <summary>An answer has begun and was not stopped.</summary>
    public bool AnalysisInProgress => Unit.IsInProgress;

    public bool IsPaused => Unit.IsPaused;

    private static Answers Unit => Stay.InUnit.Get<Answers>();

    private AnalysisUIConfig Config => CurrentAnalysisUIConfig ?? _unjudged;

    /// <param name="config">What the answer is judged by; a start without one keeps the last.</param>
    public void CallAnalysisAction(AnalysisActionType actionType, AnalysisUIConfig? config = null)
    {
        switch (actionType)
        {
            case AnalysisActionType.Start:
                PrepareAnswer(config ?? Unit.Authored);
                if (IsPaused)
                    ResumeAnalysis();
                else
                    StartAnalysis();
                break;
            case AnalysisActionType.StartOnRecording:
                PrepareAnswer(config);
                if (!_isMeasuring && !IsPaused)
                    BeginData(); // Whoever leaves the answer out is not judged by the one before.
                break;
            case AnalysisActionType.Pause when AnalysisInProgress:
                UpdateResponseTime();
                Unit.IsPaused = true;
                break;
            case AnalysisActionType.Resume when AnalysisInProgress:
                ResumeAnalysis();
                break;
            case AnalysisActionType.Stop when AnalysisInProgress:
                UpdateResponseTime();
                (Unit.IsInProgress, Unit.IsPaused) = (false, false);
                PostMeasurements();
                break;
        }
    }

    /// <summary>How the last answer did that was judged by this. Without any, nothing has a result.</summary>
    public AnalysisUIConfig FindResults(AnalysisUIConfig config) => _judged.GetValue(config, static one => one.ForAnswer());

    /// <summary>The answer is over, or rests. Its last words may still come.</summary>
    public void UpdateResponseTime()
    {
        if (!_isMeasuring)
            return;
        Close();
        LetLastWordsCome(_measurement!).Forget("Waiting for the last words of an answer");
    }

    protected override void OnDestroy()
    {
        Close();
        _measurement?.StopHearing();
    }

    private void PrepareAnswer(AnalysisUIConfig? config)
    {
        (Unit.Authored, CurrentAnalysisUIConfig) = (config, config?.ForAnswer());
        if (config is not null)
            _judged.AddOrUpdate(config, CurrentAnalysisUIConfig!);
    }

    private void StartAnalysis()
    {
        Close();
        BeginData();
        Measure(goesOn: false);
    }

    private void BeginData() =>
        (AnalysisData, VoiceMetadata) = (new AnalysisData { Identifiable = CurrentAnalysisUIConfig }, null);

    private void ResumeAnalysis()
    {
        UpdateResponseTime();
        Measure(goesOn: true);
    }

    private void Measure(bool goesOn)
    {
        var data = AnalysisData!;
        data.AnalysisSessionCount++;
        (Unit.IsInProgress, Unit.IsPaused) = (true, false);
        _measurement?.StopHearing();
        if (Keys.VoiceAlternativeInput.Value)
            return;
        data.IsSpoken = true;
        VoiceMetadata ??= new VoiceMetadata();
        var (start, before) = (World.Clock.Time, data.ResponseTime);
        _measurement = new AnswerMeasurement(World, data.Said, VoiceMetadata, () => before + (float)(World.Clock.Time - start))
        {
            HasVoice = Config.UseProsody || Config.UseSpeechRecognition,
            HasParticipation = Config.TrackParticipation,
            HasBody = Config.UserBodyTracking && AppSettings.Features.VR,
        };
        if (Config.UseSpeechRecognition)
            Listen(_measurement);
        _measurement.Start(goesOn);
        _isMeasuring = true;
    }

    private void Listen(AnswerMeasurement measurement)
    {
        measurement.Hear();
        var speech = SpeechRecognitionManager.Instance;
        speech?.KeepFullRecording = true;
        if (CurrentAnalysisUIConfig is not null)
            speech?.PhrasesList = PerformanceAnalysisHelper.GetKeywords(Config);
        _hasBegunListening = Config.AutoStartRecording;
        if (_hasBegunListening)
            speech?.StartListeningAsync().Forget("Listening to an answer");
    }

    /// <summary>Nothing is measured from now on, and the figures are kept.</summary>
    private void Close()
    {
        if (!_isMeasuring)
            return;
        _isMeasuring = false;
        _measurement!.Stop();
        AnalysisData!.ResponseTime = _measurement.Seconds;
        if (_hasBegunListening)
            SpeechRecognitionManager.Instance?.StopListening();
        _hasBegunListening = false;
        if (_measurement.HasBody)
            AnalysisData.ReadBody(World);
    }

    private async Task LetLastWordsCome(AnswerMeasurement measurement)
    {
        await World.Tasks.GameDelay(Farewell);
        while (SpeechRecognitionManager.Instance is { State: SpeechRecognitionManager.ListeningState.Completed, IsTrimmingComplete: false })
            await Task.Yield();
        await Task.Yield(); // What came with the end of the turn is told in the next frame.
        measurement.StopHearing();
    }

    /// <summary>What holds from one answer of a unit to the next. Nobody is heard any longer who has left it.</summary>
    private sealed class Answers : IDisposable
    {
        public AnalysisUIConfig? Authored { get; set; }

        public bool IsInProgress { get; set; }

        public bool IsPaused { get; set; }

        public void Dispose() => Instance?.UpdateResponseTime();
    }
}
