using Mirevo.StepGraph;

namespace Mirevo.Analysis.Live;

/// <summary>An add-on of a recording: the audience shows how the learner does.</summary>
public sealed class PerformanceTrackerTemplate : StepTemplate
{
    public PerformanceTrackersData Trackers { get; set; } = new();

    public List<PerformanceThreshold> Thresholds { get; set; } = [];

    /// <summary>Seconds between two looks at the learner.</summary>
    public float Interval { get; set; } = 5;

    public override void Build(SceneObject root) => root.Add(new PerformanceTrackerManager
    {
        UserPerformanceThresholds = Trackers,
        PerformanceThresholds = Thresholds,
        TrackingInterval = Interval,
    });
}
