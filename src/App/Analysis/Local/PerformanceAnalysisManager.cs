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

/// <summary>Keeps what was said in an answer that is looked at on this device, and how long it took.</summary>
public sealed class PerformanceAnalysisManager : Singleton<PerformanceAnalysisManager>
{
    /// <summary>Seconds in which words may still come after the answer.</summary>
    private const float Farewell = 3;

    private double _startTime;
    private bool _isTimed;
    private SpeechRecognitionManager? _speech;
    private PitchDetection? _voice;

    /// <summary>The answer that is measured now, or was last.</summary>
    public AnalysisData? AnalysisData { get; private set; }

    public VoiceMetadata? VoiceMetadata { get; private set; }

    public AnalysisUIConfig? CurrentAnalysisUIConfig { get; private set; }

    /// <param name="config">What the answer is judged by; a start without one keeps the last.</param>
    public void CallAnalysisAction(AnalysisActionType actionType, AnalysisUIConfig? config = null)
    {
        if (actionType == AnalysisActionType.StartOnRecording)
            CurrentAnalysisUIConfig = config;
        if (actionType != AnalysisActionType.Start)
            return;
        CurrentAnalysisUIConfig = config ?? CurrentAnalysisUIConfig;
        StartAnalysis();
    }

    /// <summary>The answer is over. Its last words may still come.</summary>
    public void UpdateResponseTime()
    {
        if (!_isTimed || AnalysisData is null)
            return;
        _isTimed = false;
        StopMeasuring();
        AnalysisData.ResponseTime += (float)(World.Clock.Time - _startTime);
        LetLastWordsCome(AnalysisData).Forget("Waiting for the last words of an answer");
    }

    protected override void OnDestroy()
    {
        StopMeasuring();
        StopHearing();
    }

    private void StartAnalysis()
    {
        StopMeasuring();
        StopHearing();
        AnalysisData = new AnalysisData { Identifiable = CurrentAnalysisUIConfig, AnalysisSessionCount = 1 };
        VoiceMetadata = new VoiceMetadata();
        if (Keys.VoiceAlternativeInput.Value)
            return;
        _startTime = World.Clock.Time;
        _isTimed = true;
        _speech = SpeechRecognitionManager.Instance;
        _speech?.OnFinalResultReceived += OnPhraseCompleted;
        _voice = World.Scenes.Find<PitchDetection>();
        _voice?.OnPitchDetected += AddVoice;
        _voice?.StartTracking();
    }

    private void OnPhraseCompleted(AzureSpeechRecognitionResult phrase) => AnalysisData?.Transcript += $"{phrase.Text} ";

    private void AddVoice(IReadOnlyList<float> pitches, float decibels)
    {
        float time = (float)(World.Clock.Time - _startTime);
        VoiceMetadata?.AddPitchSample(pitches, time);
        VoiceMetadata?.AddVolumeSample(decibels, time);
    }

    private void StopMeasuring()
    {
        _voice?.StopTracking(); // Tells the last piece.
        _voice?.OnPitchDetected -= AddVoice;
        _voice = null;
    }

    private async Task LetLastWordsCome(AnalysisData data)
    {
        await World.Tasks.GameDelay(Farewell);
        if (data == AnalysisData && !_isTimed)
            StopHearing();
    }

    private void StopHearing()
    {
        _speech?.OnFinalResultReceived -= OnPhraseCompleted;
        _speech = null;
    }
}
