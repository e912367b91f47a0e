using Mirevo.Analysis.Takes;
using Mirevo.People;
using Newtonsoft.Json;

namespace Mirevo.Analysis.Reports;

/// <summary>What is handed in of one answer, or of several together.</summary>
public sealed record Metrics
{
    public string? CustomisationId { get; init; }

    /// <summary>Seconds of all answers.</summary>
    public float CaptureDuration { get; init; }

    public string? Platform { get; init; }

    /// <summary>One of each kind.</summary>
    [JsonProperty("metrics")]
    public IReadOnlyList<Metric>? All { get; init; }

    public Transcript? Transcript { get; init; }

    /// <summary>What was said to a coach goes here in place of <see cref="Transcript"/>.</summary>
    public Transcript? AiCoachTranscript { get; init; }

    /// <summary>One that stays as it is while the learner goes on speaking.</summary>
    public Metrics Copy() => this with { Transcript = Transcript?.Copy(), AiCoachTranscript = AiCoachTranscript?.Copy() };
}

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

    public string? ChatId { get; init; }

    public string? ClassId { get; init; }

    public SimpleAvatarInfo? UserInfo { get; init; }
}

public sealed record PutSubmissionBody(string EndUserId, Dictionary<string, object> Meta, Metrics Metrics);

public sealed record PutSubmissionMetaBody(string EndUserId, Dictionary<string, object> Meta);

public sealed record PutSubmissionAiCoachTranscriptBody(string Id, Metrics Metrics);
