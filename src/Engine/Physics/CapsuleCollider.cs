using Jitter2.Collision.Shapes;

namespace Mirevo.Engine.Physics;

/// <summary>An upright rod with round ends.</summary>
public sealed class CapsuleCollider : ConvexCollider
{
    public float Radius { get; set => field = Reshaped(value); } = 0.5f;

    /// <summary>From end to end, rounding included.</summary>
    public float Height { get; set => field = Reshaped(value); } = 2;

    internal override RigidBodyShape MakeShape(Vector3 scale)
    {
        float radius = Math.Max(Radius * Math.Max(scale.X, scale.Z), Thinnest);
        return new CapsuleShape(radius, Math.Max(Height * scale.Y - 2 * radius, 0));
    }
}
