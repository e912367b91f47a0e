using Jitter2.Collision.Shapes;

namespace Mirevo.Engine.Physics;

/// <summary>A box that bodies bump into, or with "isTrigger" a volume that they enter.</summary>
public sealed class BoxCollider : ConvexCollider
{
    /// <summary>Whole lengths of the edges.</summary>
    public Vector3 Size { get; set => field = Reshaped(value); } = Vector3.One;

    internal override RigidBodyShape MakeShape(Vector3 scale) =>
        new BoxShape(Vector3.Max(Vector3.Abs(Size) * scale, new Vector3(Thinnest)));
}
