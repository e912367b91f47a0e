using Newtonsoft.Json.Linq;

namespace Mirevo.Analysis.Reports;

/// <summary>What the backend thinks of an answer that was handed in.</summary>
public sealed record Report
{
    /// <summary>By which the answer is added to and asked for.</summary>
    public string? Id { get; init; }

    public string? Account { get; init; }

    public DateTime Created { get; init; }

    public string? ContentId { get; init; }

    public string? AssignmentId { get; init; }

    public string? UnitId { get; init; }

    public string? UserId { get; init; }

    public string? CustomisationId { get; init; }

    public string? Platform { get; init; }

    public int SchemaVersion { get; init; }

    public string? Title { get; init; }

    public string? Description { get; init; }

    public string? Locale { get; init; }

    public Dictionary<string, JToken>? Meta { get; init; }

    public Section[]? Sections { get; init; }

    public string? EndUserId { get; init; }

    public string? ClassId { get; init; }

    public int GetTotalAssessmentCount => Sections?.Sum(static section => section.Assessments?.Length ?? 0) ?? 0;

    /// <summary>The first with this id in all sections.</summary>
    public Assessment? GetAssessmentByID(string assessmentID) =>
        Sections?.Select(section => section.GetAssessmentByID(assessmentID)).FirstOrDefault(static found => found is not null);
}

/// <summary>One answer of several that were handed in together.</summary>
public sealed record Section
{
    public string? Id { get; init; }

    public int SectionIndex { get; init; }

    public string? SectionTitle { get; init; }

    public Progress? Progress { get; init; }

    public Assessment[]? Assessments { get; init; }

    public Transcript? Transcript { get; init; }

    public Assessment? GetAssessmentByID(string assessmentID) =>
        Assessments?.FirstOrDefault(assessment => assessment.Id == assessmentID);
}

public sealed record Progress(int Completed, int Total, float Duration, string[]? Checkpoints);
