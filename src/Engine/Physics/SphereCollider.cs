using Jitter2.Collision.Shapes;

namespace Mirevo.Engine.Physics;

/// <summary>A ball that bodies bump into, or with "isTrigger" a volume that they enter.</summary>
public sealed class SphereCollider : ConvexCollider
{
    public float Radius { get; set => field = Reshaped(value); } = 0.5f;

    /// <summary>Uneven scales make it as large as the largest.</summary>
    internal override RigidBodyShape MakeShape(Vector3 scale) =>
        new SphereShape(Math.Max(Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)), Thinnest));
}
