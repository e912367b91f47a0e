namespace Mirevo.UI;

/// <summary>A ring that fills while the learner looks at something.</summary>
public sealed class GazeIndicator : Component
{
    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    public required ProgressRing ProgressImage { get; init; }

    /// <summary>Degrees; nothing to wait for shows the whole ring.</summary>
    internal static float AngleFor(float progress) => progress == 0 ? 360 : progress * 360;

    protected override void Update() => ProgressImage.Share = AngleFor(Progress) / 360;
}
