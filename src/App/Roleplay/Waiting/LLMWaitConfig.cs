using Mirevo.Activities.Answers;

namespace Mirevo.Roleplay.Waiting;

/// <summary>What happens while an answer of the language model is awaited. Times are seconds.</summary>
public sealed record LLMWaitConfig
{
    public float Timeout { get; init; } = 30;

    /// <summary>The term that the learner reads if it takes longer.</summary>
    public string LoadingPopupID { get; init; } = "dialog/llmProcessing";

    public float LoadingPopupSpawnTime { get; init; } = 5;

    public List<AvatarWaitConfig> AvatarsConfigs { get; init; } = [];
}

/// <summary>How somebody shows that they think.</summary>
public sealed record AvatarWaitConfig
{
    public enum Side
    {
        Left,
        Right,
    }

    public required string Name { get; init; }

    public bool PlayAnimations { get; init; }

    public bool ShowThinkingIcon { get; init; }

    /// <summary>Of the head.</summary>
    public Side IconSide { get; init; }

    public bool PlayInterjections { get; init; }

    public List<RecordingData.Interjections> InterjectionAudioData { get; init; } = [];
}
