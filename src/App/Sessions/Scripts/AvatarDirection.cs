using Mirevo.People;

namespace Mirevo.Sessions.Scripts;

/// <summary>Tells somebody in the room what to do while a line is spoken.</summary>
public sealed record AvatarDirection : ITimed
{
    public const string Ahead = "ahead";

    /// <inheritdoc/>
    public float TimeCode { get; init; }

    /// <summary>Name of a character.</summary>
    public string Subject { get; init; } = "";

    public string Animation { get; init; } = "";

    /// <summary>The others turn to the subject while it speaks.</summary>
    public bool AttractAvatarsAttention { get; init; } = true;

    /// <summary>A character, "user", "ahead" or the id of a gaze target.</summary>
    public string LookAt { get; init; } = "";

    public Emotions Emotion { get; init; }

    public Stances Stance { get; init; }

    /// <summary>The language model has chosen the emotion; see <see cref="StateVars.LLM_GENERATED_FACIAL_EMOTION_STATE"/>.</summary>
    public bool LlmGeneratedAnimation { get; init; }
}
