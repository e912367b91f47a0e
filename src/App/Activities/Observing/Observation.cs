using Mirevo.Sessions.Scripts;

namespace Mirevo.Activities.Observing;

/// <summary>Something that somebody does in the scene, and whether the learner noticed.</summary>
public sealed class Observation
{
    /// <summary>Seconds for which it can still be noticed once the next line has begun.</summary>
    public const float GracePeriod = 2;

    public enum CategoryEnum
    {
        Positive,
        Negative,
        Neutral,
    }

    public required string Key { get; init; }

    /// <summary>For whoever reads reports.</summary>
    public string Description { get; init; } = "";

    /// <summary>The lines during which it happens.</summary>
    public List<string> SpeechPartIDs { get; init; } = [];

    /// <summary>How many lines before those a replay begins.</summary>
    public int ReplayPreroll { get; init; }

    public CategoryEnum Category { get; init; } = CategoryEnum.Negative;

    /// <summary>Through whose eyes a replay is seen; empty for the learner's own.</summary>
    public string ReplayPoV { get; init; } = "";

    /// <summary>A replay is seen from <see cref="ReplayCameraDirection"/>.</summary>
    public bool UseReplayCameraDirection { get; init; }

    public CameraInstruction? ReplayCameraDirection { get; init; }

    public bool Detected { get; internal set; }

    /// <summary>What the learner took it for.</summary>
    public CategoryEnum CategoryDetected { get; private set; } = CategoryEnum.Negative;

    /// <summary>Seconds from the start of the round.</summary>
    public float ClickTime { get; internal set; }

    public bool UserCorrectlyObserved => Detected && CategoryDetected == Category;

    /// <summary>The learner noticed it, and took it for this.</summary>
    public void Detect(CategoryEnum category) => (Detected, CategoryDetected) = (true, category);
}
