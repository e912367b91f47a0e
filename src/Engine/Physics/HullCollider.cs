using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>A small mesh as if it were shrink-wrapped: for things to touch or throw.</summary>
public sealed class HullCollider : ConvexCollider
{
    public required Mesh Mesh { get; set => field = Reshaped(value); }

    internal override RigidBodyShape MakeShape(Vector3 scale)
    {
        var points = new HashSet<JVector>();
        for (int i = 0; i < Mesh.Positions.Length; i++)
        {
            var point = Mesh.Positions[i] * scale;
            points.Add(point);
            points.Add(point - Mesh.Normals[i] * Thinnest * 10); // Flat meshes have no volume of their own.
        }
        return new PointCloudShape(points);
    }
}
