using Mirevo.Engine.Animation;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>Boxes on somebody's bones that others bump into.</summary>
public sealed record AvatarCollisionsData(params IReadOnlyList<AvatarCollisionsData.ColliderInfo> Colliders)
{
    public void AddTo(SceneObject body)
    {
        foreach (var (bone, center, size, isTrigger) in Colliders)
        {
            var item = new SceneObject($"{bone} collider", body);
            item.Add(new BoneAnchor(body.Get<Skeleton>()[bone]) { Offset = center });
            item.Add(new RigidBody { IsKinematic = true });
            item.Add(new BoxCollider { Size = size, IsTrigger = isTrigger });
        }
    }

    /// <param name="Center">Metres from the bone.</param>
    public sealed record ColliderInfo(string Bone, Vector3 Center, Vector3 Size, bool IsTrigger = false);
}
