/*
 * Bodies that ReportManager builds and hands to APIHelper: the first posts a step's answers as a
 * new submission, the others are put to an existing one, whose id goes into the URL.
 */
using Mirevo.People;

namespace Mirevo.Analysis.Reports;

public sealed record SubmissionRequestBody
{
    public bool Visible { get; init; }

    public string? ContentId { get; init; }

    public string? AssignmentId { get; init; }

    public string? UnitId { get; init; }

    public string? CustomisationId { get; init; }

    public required Metrics Metrics { get; init; }

    public required string EndUserId { get; init; }

    public required Dictionary<string, object> Meta { get; init; }

    /// <summary>
    /// Null without a conversation; the metrics are then recorded for the latest recording
    /// sequence.
    /// </summary>
    public string? ChatId { get; init; }

    public string? ClassId { get; init; }

    public SimpleAvatarInfo? UserInfo { get; init; }
}

public sealed record PutSubmissionBody(string EndUserId, Dictionary<string, object> Meta, Metrics Metrics);

public sealed record PutSubmissionMetaBody(string EndUserId, Dictionary<string, object> Meta);

public sealed record PutSubmissionAiCoachTranscriptBody(string Id, Metrics Metrics);
