using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>A small mesh as if it were shrink-wrapped: for things to touch or throw.</summary>
public sealed class HullCollider : ConvexCollider
{
    public Mesh? Mesh
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    internal override RigidBodyShape MakeShape(Vector3 scale)
    {
        var mesh = Mesh ?? throw new InvalidOperationException($"{this} has no mesh.");
        return new PointCloudShape(mesh.Positions.Distinct().Select(point => (JVector)(point * scale)));
    }
}
