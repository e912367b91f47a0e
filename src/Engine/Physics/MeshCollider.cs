using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>
/// Every triangle of a mesh, from both sides: what rays meet in a room. Bodies and volumes pass through; give them a
/// box where they should stop.
/// </summary>
public sealed class MeshCollider : Collider
{
    public required Mesh Mesh { get; set; }

    public override Bounds Bounds => Mesh.Bounds.Moved(Transform.ToWorld);

    /// <summary>Lets rays meet everything that is drawn below an object, such as a room.</summary>
    public static void AddBelow(SceneObject root)
    {
        foreach (var renderer in root.FindAllInChildren<MeshRenderer>(inactive: true))
        {
            if (renderer is { Mesh: { } mesh } and not SkinnedMeshRenderer)
                renderer.Object.Add(new MeshCollider { Mesh = mesh });
        }
    }

    internal override bool Meets(in Ray ray, ref float length, out Vector3 normal)
    {
        normal = default;
        var toWorld = Transform.ToWorld;
        if (!Matrix4x4.Invert(toWorld, out var toLocal))
            return false;
        // The direction keeps its length in the world, so lengths along the ray mean the same on both sides.
        var local = new Ray(Vector3.Transform(ray.Origin, toLocal), Vector3.TransformNormal(ray.Direction, toLocal));
        if (!PhysicsSpace.Of(World).TreeOf(Mesh).Meets(local, ref length, out var triangle))
            return false;
        normal = triangle.Moved(toWorld).Normal;
        if (Vector3.Dot(normal, ray.Direction) > 0)
            normal = -normal;
        return true;
    }
}
