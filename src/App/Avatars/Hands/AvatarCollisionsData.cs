/*
 * Turns each listed box into an object below the body, anchored to its bone, and hands them all
 * back so that the caller can destroy them, as AvatarHandCollisions does.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>Boxes on somebody's bones that others bump into.</summary>
public sealed record AvatarCollisionsData(params IReadOnlyList<AvatarCollisionsData.ColliderInfo> Colliders)
{
    /// <returns>What holds them.</returns>
    public IReadOnlyList<SceneObject> AddTo(SceneObject body)
    {
        var boxes = new List<SceneObject>();
        foreach (var (bone, center, size, isTrigger) in Colliders)
        {
            var item = new SceneObject($"{bone} collider", body);
            item.Add(new BoneAnchor(body.Get<Skeleton>()[bone]) { Offset = center });
            // Kinematic, so that the box goes where its bone goes and is not pushed away by what
            // it hits.
            item.Add(new RigidBody { IsKinematic = true });
            item.Add(new BoxCollider { Size = size, IsTrigger = isTrigger });
            boxes.Add(item);
        }
        return boxes;
    }

    /// <param name="Center">Metres from the bone.</param>
    public sealed record ColliderInfo(string Bone, Vector3 Center, Vector3 Size, bool IsTrigger = false);
}
