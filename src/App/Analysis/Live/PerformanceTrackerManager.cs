/*
 * Keeps a running score of the learner while an answer is recorded, and tells listeners which
 * stance the audience should take. The recording moments start and stop the tracking, and Update
 * calls Rate once per interval. Rate measures each configured tracker, stores the value, adds up
 * the points and lets RecalculateScore change the score. The first threshold band that holds the
 * new score gives the stance and coverage that are sent out.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Takes;
using Mirevo.Analysis.Trackers;
using Mirevo.Avatars.Audience;
using Mirevo.People;

namespace Mirevo.Analysis.Live;

/// <summary>Rates the learner every few seconds while they answer, so that an audience can react at once.</summary>
public sealed class PerformanceTrackerManager : Component
{
    private const int VolumeSamplesCount = 10;
    private const int PitchSamplesCount = 25;

    private float _timer;

    /// <summary>With a stance, and the share of the audience that takes it.</summary>
    public event Action<Stances, float>? OnUserPerformanceAnalysis;

    public PerformanceTrackersData UserPerformanceThresholds { get; init; } = new();

    /// <summary>Seconds between two ratings.</summary>
    public float TrackingInterval { get; init; } = 5;

    /// <summary>
    /// Must not be below MinScore, or Math.Clamp throws in RecalculateScore.
    /// </summary>
    public float MaxScore { get; init; } = 1;

    public float MinScore { get; init; }

    /// <summary>What a rating costs; points have to make up for it.</summary>
    public float ScoreDecay { get; init; } = 0.1f;

    /// <summary>The first that fits the score counts.</summary>
    public IReadOnlyList<PerformanceThreshold> PerformanceThresholds { get; init; } = [];

    /// <summary>
    /// StartTracking does not empty it: values of later answers follow the earlier ones, with
    /// timestamps that begin again at 0.
    /// </summary>
    public PerformanceData UserPerformanceData { get; } = new();

    public float PerformanceScore { get; private set; }

    public bool IsTracking { get; private set; }

    /// <summary>Seconds.</summary>
    public float TrackingTime { get; private set; }

    /// <summary>
    /// Looked up at each use, so a detector that appears after this component is found as well.
    /// </summary>
    private SpeechRateDetection? SpeechRate => World.Scenes.Find<SpeechRateDetection>();

    private VoiceMetadata? Voice => AnswerMeasurement.CurrentVoice(World);

    /// <summary>
    /// Each answer begins with a score of 1, whatever the last one ended with.
    /// </summary>
    public void StartTracking() => (TrackingTime, _timer, PerformanceScore, IsTracking) = (0, 0, 1, true);

    public void StopTracking() => IsTracking = false;

    /// <summary>
    /// With the defaults, a score of 1 falls to 0.9 if no points come in. With 0.3 points it would
    /// be 1.2 and is held at 1. To keep a score level, points have to equal the decay.
    /// </summary>
    public void RecalculateScore(float newPoints) =>
        PerformanceScore = Math.Clamp(PerformanceScore - ScoreDecay + newPoints, MinScore, MaxScore);

    protected override void OnCreate()
    {
        var moments = RecordingMoments.Of(World);
        moments.Started += StartTracking;
        moments.Stopped += StopTracking;
    }

    protected override void OnDestroy()
    {
        var moments = RecordingMoments.Of(World);
        moments.Started -= StartTracking;
        moments.Stopped -= StopTracking;
        StopTracking();
    }

    protected override void Update()
    {
        if (!IsTracking)
            return;
        TrackingTime += World.Clock.Delta;
        _timer += World.Clock.Delta;
        if (_timer < TrackingInterval)
            return;
        // Set to zero rather than reduced by the interval, so time beyond it is dropped and one
        // long frame brings one rating, not several in a row.
        _timer = 0;
        Rate();
    }

    private void Rate()
    {
        float points = 0;
        // Without any trackers the rating goes ahead and the score just decays. With trackers, at
        // least one has to deliver a value.
        bool hasData = UserPerformanceThresholds.Trackers.Count == 0;
        foreach (var tracker in UserPerformanceThresholds.Trackers)
        {
            // Null means not measured and is left out, while a measured 0 is stored and evaluated.
            if (Measure(tracker.Type) is not { } value)
                continue;
            hasData = true;
            UserPerformanceData[tracker.Type].Add(new PerformanceScore(value, TrackingTime));
            points += tracker.Evaluate(value);
        }
        // The learner does not lose points because nothing could be measured: the score stays and
        // nobody is told.
        if (!hasData)
            return;
        RecalculateScore(points);
        // Both ends belong to a band, so a score on a shared border goes to the one listed first.
        // A score in a gap between bands is kept but sends nothing.
        if (PerformanceThresholds.FirstOrDefault(band => band.MinThreshold <= PerformanceScore && PerformanceScore <= band.MaxThreshold) is not { } fitting)
            return;
        // The same news goes out twice: to those who hold this component, and to those who listen
        // for the broadcast.
        OnUserPerformanceAnalysis?.Invoke(fitting.Stance, fitting.Coverage);
        EventsManager.Broadcast(new UserPerformanceEvent(fitting.Stance, fitting.Coverage));
    }

    /// <returns>Null if nothing was measured.</returns>
    private float? Measure(PerformanceTrackersData.PerformanceTrackerType type)
    {
        // Hands and gaze are measured in VR only; elsewhere both types end in the default and give
        // null.
        bool hasBody = AppSettings.Features.VR;
        switch (type)
        {
            // A case whose condition fails falls through to the default. So there is no pace while
            // the learner types, instead of a pace of 0.
            case PerformanceTrackersData.PerformanceTrackerType.Pace when !Keys.VoiceAlternativeInput.Value:
                return SpeechRate?.CurrentSpeechRate;
            case PerformanceTrackersData.PerformanceTrackerType.Volume when Voice is { VolumeTimings.Count: > 0 } voice:
                return voice.GetMovingAverageVolume(VolumeSamplesCount);
            // Has to stand before the case with pitch samples: during silence the older samples
            // would still give a variation, where 0 is wanted.
            case PerformanceTrackersData.PerformanceTrackerType.Intonation when VolumeDetector.Instance is { SilenceTriggered: true }:
                return 0;
            case PerformanceTrackersData.PerformanceTrackerType.Intonation when Voice is { PitchTimings.Count: > 0 } voice:
                voice.GetMovingPitchVariation(PitchSamplesCount, out _, out float deviation);
                return deviation;
            case PerformanceTrackersData.PerformanceTrackerType.HandGestures when hasBody:
                return PerformanceAnalysisHelper.AverageHandVelocity();
            case PerformanceTrackersData.PerformanceTrackerType.EyeContact when hasBody:
                // Contact time as a share of the tracked time: 6 out of 20 seconds give 0.3. It
                // covers the whole answer, not just the last interval.
                return PerformanceAnalysisHelper.GetEyeContactTime() / TrackingTime;
            default:
                return null;
        }
    }
}
