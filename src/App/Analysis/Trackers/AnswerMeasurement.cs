using Mirevo.Analysis.Takes;
using Mirevo.Engine;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Analysis.Trackers;

/// <summary>
/// Measures an answer from its start until a pause or its end. Whoever hands an answer in or judges it begins one, and
/// audiences look at the newest. Only steps that wait for the learner's eyes start and stop a tracker themselves, that of
/// the gaze: no answer runs meanwhile.
/// </summary>
/// <param name="words">Gets what is understood, also after the end until <see cref="StopHearing"/>.</param>
/// <param name="voice">Gets samples while it goes on.</param>
/// <param name="seconds">How long the answer has taken so far.</param>
internal sealed class AnswerMeasurement(World world, TranscriptMetric words, VoiceMetadata voice, Func<float> seconds)
{
    private readonly float _start = seconds();
    private SpeechRecognitionManager? _speech;
    private PitchDetection? _pitch;
    private List<ITracker> _trackers = [];

    public bool HasVoice { get; init; } = true;

    public bool HasBody { get; init; } = true;

    /// <summary>How loudly the learner takes part, pauses included.</summary>
    public bool HasParticipation { get; init; }

    /// <summary>How the learner sounds in the answer that runs; null while nothing is measured.</summary>
    public static VoiceMetadata? CurrentVoice(World world) => Registry.Of(world).Running.LastOrDefault()?.Voice;

    /// <inheritdoc cref="UserPerformanceTake.SampleDuration"/>
    public float Seconds => seconds();

    private VoiceMetadata Voice => voice;

    public void Hear()
    {
        _speech = SpeechRecognitionManager.Instance;
        _speech?.OnFinalResultReceived += AddPhrase;
    }

    public void StopHearing()
    {
        _speech?.OnFinalResultReceived -= AddPhrase;
        _speech = null;
    }

    /// <param name="goesOn">Figures from before a pause are kept.</param>
    public void Start(bool goesOn = false)
    {
        Registry.Of(world).Running.Add(this);
        _trackers = FindTrackers();
        _pitch = _trackers.OfType<PitchDetection>().FirstOrDefault();
        _pitch?.OnPitchDetected += AddVoice;
        if (HasVoice)
            VolumeDetector.Instance?.Enabled = true;
        if (HasParticipation)
            MVMicrophone.Instance?.StartMicrophone();
        foreach (var tracker in _trackers)
        {
            if (goesOn)
                tracker.ResumeTracking();
            else
                tracker.StartTracking();
        }
        if (HasBody && goesOn)
            PlayerRigManager.Instance?.PauseHandMovement(false);
        else if (HasBody)
            PlayerRigManager.Instance?.TrackHandMovement(true);
    }

    /// <summary>Figures stay readable. What another measurement still needs goes on.</summary>
    public void Stop()
    {
        var others = Registry.Of(world).Running;
        if (!others.Remove(this))
            return;
        foreach (var tracker in _trackers.Where(tracker => !others.Exists(other => other._trackers.Contains(tracker))))
            tracker.PauseTracking(); // The voice tells its last piece.
        _pitch?.OnPitchDetected -= AddVoice;
        if (HasVoice && !others.Exists(static other => other.HasVoice))
            VolumeDetector.Instance?.Enabled = false;
        if (HasParticipation)
            MVMicrophone.Instance?.End();
        if (HasBody && !others.Exists(static other => other.HasBody))
            PlayerRigManager.Instance?.PauseHandMovement(true);
    }

    private List<ITracker> FindTrackers()
    {
        var scenes = world.Scenes;
        ITracker?[] ofVoice = [scenes.Find<PitchDetection>(), scenes.Find<SpeechRateDetection>()];
        ITracker?[] ofBody = [scenes.Find<PowerPoseDetection>(), scenes.Find<HeadMovementDetection>(), scenes.Find<GazeTracking>(), scenes.Find<BodyLanguageCalculation>()];
        return [.. new[] { HasVoice ? ofVoice : [], HasBody ? ofBody : [], HasParticipation ? [scenes.Find<ParticipationDetection>()] : [] }.SelectMany(static side => side).OfType<ITracker>()];
    }

    private void AddVoice(IReadOnlyList<float> pitches, float decibels)
    {
        if (AppSettings.HardPaused)
            return; // Only commands are heard in a pause.
        voice.AddPitchSample(pitches, Seconds);
        voice.AddVolumeSample(decibels, Seconds);
    }

    private void AddPhrase(AzureSpeechRecognitionResult phrase)
    {
        words.Transcript += $"{phrase.Text} ";
        if (phrase.IsClear)
            words.ClearTranscript += $"{phrase.Text} ";
        MVLogger.Log($"Transcript updated to: {words.Transcript}", LogClassification.Transcript);
        // Words are timed from where listening began, and samples from where the answer did.
        voice.WordTimings.AddRange(phrase.GetWordTimings().Select(word => word with { StartTime = word.StartTime + _start, EndTime = word.EndTime + _start }));
    }

    private sealed class Registry
    {
        public List<AnswerMeasurement> Running { get; } = [];

        public static Registry Of(World world) => world.Services.Find<Registry>() ?? world.Services.Add(new Registry());
    }
}
