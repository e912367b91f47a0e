using Mirevo.Engine.Drawing;

namespace Mirevo.UI.Placement;

/// <summary>Turns its object to the learner's view, and can hold it between that and something else.</summary>
public sealed class FaceCamera : Component
{
    private const float Tiny = 1e-5f;

    public Transform? Anchor { get; init; }

    /// <summary>Metres behind the anchor, as the learner sees it; below 0 it is before it.</summary>
    public float Distance { get; init; }

    protected override void Update()
    {
        if (Camera.Main?.Transform is not { } camera)
            return;
        if (Anchor is not null)
        {
            var way = Anchor.Position - camera.Position;
            Transform.Position = Anchor.Position + (way.Length() > Tiny ? Vector3.Normalize(way) : Vector3.Zero) * Distance;
        }
        Transform.LookAt(camera.Position);
    }
}
