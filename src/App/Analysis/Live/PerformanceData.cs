namespace Mirevo.Analysis.Live;

/// <summary>Everything that was measured while learners spoke.</summary>
public sealed class PerformanceData
{
    public List<PerformanceScore> Pace { get; } = [];

    public List<PerformanceScore> Volume { get; } = [];

    public List<PerformanceScore> Intonation { get; } = [];

    public List<PerformanceScore> HandGestures { get; } = [];

    public List<PerformanceScore> EyeContact { get; } = [];

    public List<PerformanceScore> this[PerformanceTrackersData.PerformanceTrackerType type] => type switch
    {
        PerformanceTrackersData.PerformanceTrackerType.Pace => Pace,
        PerformanceTrackersData.PerformanceTrackerType.Volume => Volume,
        PerformanceTrackersData.PerformanceTrackerType.Intonation => Intonation,
        PerformanceTrackersData.PerformanceTrackerType.HandGestures => HandGestures,
        _ => EyeContact,
    };
}

/// <param name="Score">The measured value, not the points for it.</param>
/// <param name="Timestamp">Seconds since the answer began.</param>
public sealed record PerformanceScore(float Score, float Timestamp);
