using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Animation;

/// <summary>A change of an interface object over time.</summary>
/// <param name="Apply">Shows the box as it is after a share of the change, 0 to 1.</param>
public sealed record Clip(float Seconds, Action<Box, float> Apply)
{
    /// <summary>A panel fades in while it rises.</summary>
    public static Clip Appear { get; } = new(Motion.Appear, static (box, share) =>
    {
        box.Object.GetOrAdd<Group>().Opacity = share;
        bool moves = !UserInterface.Of(box.World).ReducesMotion;
        box.Shift = new Vector2(0, moves ? (share - 1) * Motion.AppearRise : 0);
    });

    /// <summary>A panel fades out where it is. One that was still fading in does not flash up before.</summary>
    public static Clip Leave { get; } = new(Motion.Leave, static (box, share) =>
    {
        var group = box.Object.GetOrAdd<Group>();
        group.Opacity = Math.Min(group.Opacity, 1 - share);
    });

    public Ease Ease { get; init; }

    /// <summary>Names that the animator reports on the way, with their time in seconds.</summary>
    public IReadOnlyList<(float Time, string Name)> Marks { get; init; } = [];
}
