namespace Mirevo.Avatars.Hands;

/// <summary>Gives somebody boxes that others bump into, such as those around their hands.</summary>
public sealed class AvatarHandCollisions : Component
{
    private readonly List<SceneObject> _boxes = [];

    public IReadOnlyList<AvatarCollisionsData.ColliderInfo> Colliders { get; init; } =
        [new("LeftHand", Vector3.Zero, new Vector3(0.1f)), new("RightHand", Vector3.Zero, new Vector3(0.1f))];

    protected override void OnCreate() => _boxes.AddRange(new AvatarCollisionsData(Colliders).AddTo(Object));

    protected override void OnDestroy() => _boxes.ForEach(static box => box.Destroy());
}
