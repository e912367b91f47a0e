using Mirevo.Engine.Drawing;

namespace Mirevo.Core.Following;

/// <summary>Goes where the learner's view goes, without turning.</summary>
public sealed class FollowCamera : Component
{
    /// <summary>In the world's directions.</summary>
    public Vector3 Offset { get; set; }

    protected override void Update()
    {
        if (Camera.Main is { } camera)
            Transform.Position = camera.Transform.Position + Offset;
    }
}
