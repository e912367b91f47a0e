using Mirevo.Analysis.Takes;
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
