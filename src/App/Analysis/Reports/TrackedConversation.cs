using Mirevo.LanguageModel;

namespace Mirevo.Analysis.Reports;

public enum ConversationType
{
    LLM,
    RecordingSequence,
}

/// <summary>A roleplay or a recorded answer that belongs to what is handed in.</summary>
public sealed record TrackedConversation
{
    public ConversationType ConversationType { get; init; }

    /// <summary>The step that began it.</summary>
    public string? NodeId { get; init; }

    /// <summary>The backend's name for a roleplay; null for a recorded answer.</summary>
    public string? ChatId { get; init; }

    /// <summary>Null for a roleplay.</summary>
    public string? TakeId { get; init; }

    public DateTime StartTime { get; init; }

    public LLMConversationMode ConversationMode { get; init; }

    /// <summary>What was handed in for it; null until then, like the transcript.</summary>
    public Metrics? Metrics { get; init; }

    public Transcript? Transcript { get; init; }
}
