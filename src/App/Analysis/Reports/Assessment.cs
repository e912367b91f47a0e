/*
 * Carries one assessment as a record whose properties are set only at creation, with the enums for
 * its state, grade and kind.
 */
using Newtonsoft.Json.Linq;

namespace Mirevo.Analysis.Reports;

/// <summary>What the backend thinks of one side of an answer.</summary>
public sealed record Assessment
{
    public Status Status { get; init; }

    public string? Id { get; init; }

    public AssessmentType Type { get; init; }

    /// <summary>
    /// Belongs between MinScore and MaxScore, but the record does not enforce that.
    /// </summary>
    public float Score { get; init; }

    public int MinScore { get; init; }

    public int MaxScore { get; init; }

    /// <summary>The name of a <see cref="Grade"/>.</summary>
    public string? GradeType { get; init; }

    public string? GradeId { get; init; }

    public string? Title { get; init; }

    public string? Feedback { get; init; }

    /// <summary>The grade in words.</summary>
    public string? GradeText { get; init; }

    /// <summary>
    /// JToken lets each value have its own JSON shape.
    /// </summary>
    public Dictionary<string, JToken>? Meta { get; init; }
}

/// <summary>
/// Ok comes first and is therefore the value of a Status that nobody sets.
/// </summary>
public enum Status
{
    Ok,
    NotProcessed,
    Failed,
}

/// <summary>
/// Assessment holds the grade as a string, so renaming a member breaks the match with that text.
/// </summary>
public enum Grade
{
    Poor,
    Good,
    Excellent,
    NotProcessed,
    None,
}

public enum AssessmentType
{
    LLM,
    Keyword,
    Gaze,
    Fillers,
    Gestures,
    BodyLanguage,
    VocalVolume,
    VocalPitch,
    Length,
    WordsPerMinute,
    HandMovement,
    DurationTarget,
    GazeInclusivity,
    Transcript,
}
