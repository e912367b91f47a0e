using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Mirevo.Engine.Physics;

/// <summary>A collider's shape within a solid.</summary>
/// <param name="Source">The collider's own shape that it was made after.</param>
internal sealed record SolidPart(RigidBodyShape Source, RigidBodyShape Shape)
{
    /// <summary>The last step in which it was still there.</summary>
    public long Seen { get; set; }

    public static SolidPart Of(ConvexCollider collider, Vector3 origin, Quaternion rotation)
    {
        var back = Quaternion.Conjugate(rotation);
        var place = Vector3.Transform(collider.Position - origin, back);
        var turn = back * collider.Rotation;
        var shape = collider.MakeShape(Vector3.Abs(collider.Transform.Scale));
        bool isCentred = place.Length() < 1e-4f && MathF.Abs(turn.W) > 0.99999f;
        return new SolidPart(collider.Shape, isCentred ? shape : new TransformedShape(shape, place, JMatrix.CreateFromQuaternion(turn)));
    }
}
