using Mirevo.Engine.Packs.Assets;
using Mirevo.People;

namespace Mirevo.Analysis.Live;

/// <summary>What makes a good speaker while they speak: each side of it has bands that earn points.</summary>
public sealed record PerformanceTrackersData : DataRecord
{
    public enum PerformanceTrackerType
    {
        /// <summary>Words a minute.</summary>
        Pace,

        /// <summary>Decibels.</summary>
        Volume,

        /// <summary>Hz by which the voice moves.</summary>
        Intonation,

        /// <summary>Metres a second.</summary>
        HandGestures,

        /// <summary>A share of the time.</summary>
        EyeContact,
    }

    public List<PerformanceTracker> Trackers { get; init; } = [];
}

public sealed record PerformanceTracker(PerformanceTrackersData.PerformanceTrackerType Type, List<PerformanceGrade> Grades)
{
    /// <summary>The points of all bands that hold the value, ends included.</summary>
    public float Evaluate(float value) => Grades.Where(grade => grade.Min <= value && value <= grade.Max).Sum(static grade => grade.Score);
}

public sealed record PerformanceGrade(float Score, float Min, float Max);

/// <summary>How an audience takes a score from one value to another.</summary>
/// <param name="Coverage">The share of the audience that takes it so.</param>
public sealed record PerformanceThreshold(Stances Stance, float MinThreshold, float MaxThreshold, float Coverage);
