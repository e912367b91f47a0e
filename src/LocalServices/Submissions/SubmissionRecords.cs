using System.Text.Json.Nodes;
using Mirevo.LocalServices.Roleplay;

namespace Mirevo.LocalServices.Submissions;

/// <summary>What is handed in first.</summary>
internal sealed record NewSubmission(
    SubmittedMetrics Metrics,
    JsonObject? Meta = null,
    string? EndUserId = null,
    string? ContentId = null,
    string? AssignmentId = null,
    string? UnitId = null,
    string? CustomisationId = null,
    string? ClassId = null,
    string? ChatId = null);

/// <summary>What is added later: another answer, what was said to a coach, or only who may see it.</summary>
internal sealed record SubmissionChange(SubmittedMetrics? Metrics = null, JsonObject? Meta = null);

/// <param name="Metrics">Each tells by its "type" what was measured.</param>
internal sealed record SubmittedMetrics(
    float CaptureDuration = 0,
    string? Platform = null,
    JsonObject[]? Metrics = null,
    SubmittedTranscript? Transcript = null,
    SubmittedTranscript? AiCoachTranscript = null);

internal sealed record SubmittedTranscript(JsonObject[] Speakers, JsonObject[] Parts);

/// <summary>All that belongs to one submission, as it is kept.</summary>
internal sealed record Submission
{
    public required string ID { get; init; }

    public DateTime Created { get; init; }

    /// <summary>In which its report is written.</summary>
    public required string Language { get; init; }

    public required NewSubmission Beginning { get; init; }

    /// <summary>The answers, by their place in the report.</summary>
    public SortedDictionary<int, Answer> Answers { get; init; } = [];

    public SubmittedTranscript? AiCoachTranscript { get; init; }

    /// <summary>The teacher may see it.</summary>
    public bool IsSubmitted { get; init; }

    public bool IsCoachSubmitted { get; init; }

    /// <summary>An answer that is given again takes the place of the earlier one.</summary>
    /// <param name="talk">What there is to say about a free talk.</param>
    public Submission With(SubmittedMetrics? metrics, JsonObject? meta, TalkFeedback? talk = null)
    {
        var changed = this with { AiCoachTranscript = metrics?.AiCoachTranscript ?? AiCoachTranscript };
        if (metrics?.Transcript is null || meta?["sectionIndex"] is not { } index)
            return changed;
        var unit = meta["overrides"];
        changed.Answers[index.GetValue<int>()] = new Answer(
            metrics, unit?["sectionTitle"]?.GetValue<string>(), talk, IsStory: unit?["isStory"]?.GetValue<string>() == "true");
        return changed;
    }
}
