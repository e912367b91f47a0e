using Mirevo.Analysis.Local;
using Mirevo.Analysis.Trackers;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Analysis.Takes;

/// <summary>Makes a take of one answer, from its start until its last word was understood.</summary>
internal sealed class TakeCollection
{
    /// <summary>Seconds in which words may still come after the learner has stopped.</summary>
    private const double LongestFarewell = 10;

    /// <summary>Milliseconds.</summary>
    private const int Tick = 100;

    private readonly World _world;
    private readonly SpeechRecognitionManager? _speech;
    private readonly AnswerMeasurement _measurement;
    private readonly ReportMotionTracker _motion = new();
    private string _unfinished = "";
    private bool _isAbandoned;

    public TakeCollection(World world, bool isSpoken)
    {
        (_world, _speech) = (world, isSpoken ? SpeechRecognitionManager.Instance : null);
        _measurement = new AnswerMeasurement(world, Take.TranscriptMetric, Take.VoiceMetadata, () => Take.SampleDuration);
    }

    public UserPerformanceTake Take { get; } = new();

    public bool IsRunning { get; private set; }

    /// <param name="language">Null for the learner's own.</param>
    public async Task Start(string? language)
    {
        IsRunning = true;
        if (_speech is not null)
        {
            _measurement.Hear();
            _speech.OnInterimResultReceived += NotePart;
            _speech.PhraseProcessedEvent += ForgetPart;
            await _speech.StartListeningAsync(language);
            if (!IsRunning)
                return; // Skipped, or begun anew, while the service was being reached.
            _measurement.Start();
        }
        _motion.StartRecording();
        CountTime().Forget("Measuring how long an answer takes");
    }

    /// <param name="typed">What was typed in place of speaking.</param>
    /// <returns>Null if it was abandoned while its last words were waited for.</returns>
    public async Task<UserPerformanceTake?> Stop(string typed)
    {
        IsRunning = false;
        Take.Motion = _motion.StopRecording();
        if (_speech is null)
        {
            (Take.TranscriptMetric.Transcript, Take.TranscriptMetric.ClearTranscript) = (typed, typed);
        }
        else
        {
            _speech.StopListening();
            _measurement.Stop();
            ReadTrackers();
            await HearLastWords(_speech);
            if (_isAbandoned)
                return null; // The next answer may have begun.
            StopHearing();
            Take.AudioRecording = _speech.AudioRecording;
            _speech.KeepFullRecording = false;
        }
        CountSpeakingTime();
        CountFillers();
        return Take;
    }

    /// <summary>Ends it without a take.</summary>
    public void Abandon()
    {
        _isAbandoned = true;
        StopHearing();
        if (!IsRunning)
            return;
        IsRunning = false;
        _motion.StopRecording();
        if (_speech is null)
            return;
        _speech.StopListening();
        _measurement.Stop();
    }

    private void ReadTrackers()
    {
        Take.VoiceMetadata.GetPitchVariation(out float mean, out float deviation);
        Take.VoicePitchMetric.SamplingFrequency = PitchTracker.Rate;
        Take.VoicePitchMetric.AveragePitch = mean;
        Take.VoicePitchMetric.Deviation = deviation;
        Take.VoiceVolumeMetric.AverageDecibels = Take.VoiceMetadata.GetAverageVolume();
        Take.BodyLanguageMetric.BodyLanguageScore = _world.Scenes.Find<BodyLanguageCalculation>()?.ClosedBodyLanguageTimer ?? 0;
        Take.HandMovementMetric.AverageVelocity = PerformanceAnalysisHelper.AverageHandVelocity();
        Take.GazeMetric.Targets = GazeTracking.GetTargets(GazeTracking.EyesID);
    }

    private void NotePart(AzureSpeechRecognitionResult phrase) => _unfinished = phrase.Text;

    private void ForgetPart(string phrase) => _unfinished = "";

    private void StopHearing()
    {
        _measurement.StopHearing();
        _speech?.OnInterimResultReceived -= NotePart;
        _speech?.PhraseProcessedEvent -= ForgetPart;
    }

    private async Task HearLastWords(SpeechRecognitionManager speech)
    {
        double end = _world.Clock.RealTime + LongestFarewell;
        while (!speech.IsTrimmingComplete
            || (speech is { State: SpeechRecognitionManager.ListeningState.Listening, MayHearMore: true } && _world.Clock.RealTime < end))
            await Task.Yield();
        await Task.Yield(); // What came with the end of the turn is told in the next frame.
        if (speech.MayHearMore && _unfinished.Length > 0)
            Take.TranscriptMetric.Transcript += $"{_unfinished} "; // A slow recogniser would take longer than anybody waits.
    }

    private async Task CountTime()
    {
        for (double last = _world.Clock.Time; IsRunning; await _world.Tasks.Delay(Tick))
        {
            double now = _world.Clock.Time;
            // Nobody is slow in a pause, or while their microphone is out.
            if (_speech is null || MVMicrophone.Instance is not { MicrophoneAccessError: true })
                Take.SampleDuration += (float)(now - last);
            last = now;
        }
    }

    /// <summary>Whoever thinks before they speak, or waits for an answer, speaks no slower for it.</summary>
    private void CountSpeakingTime()
    {
        var words = Take.VoiceMetadata.WordTimings;
        float end = words.Count > 0 ? words[0].StartTime : 0;
        foreach (var word in words)
        {
            Take.TranscriptMetric.Seconds += word.EndTime - Math.Min(end, word.StartTime); // A service that begins anew counts from 0.
            end = word.EndTime;
        }
        if (words.Count == 0 || _unfinished.Length > 0) // They were typed, or it does not tell their times.
            Take.TranscriptMetric.Seconds += Math.Max(0, Take.SampleDuration - end);
    }

    private void CountFillers()
    {
        Take.FillerAnalysisMetric.Matches = TextUtils.GetKeywordMatchesOrAlternatives(
            Take.TranscriptMetric.Transcript, Localisation.GetText("analytics/fillers"));
        Take.FillerAnalysisMetric.Count = Take.FillerAnalysisMetric.Matches.Length;
    }
}
