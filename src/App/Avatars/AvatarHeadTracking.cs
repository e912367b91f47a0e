namespace Mirevo.Avatars;

/// <summary>Keeps its object at the head of the body that the learner is in.</summary>
public sealed class AvatarHeadTracking : Component
{
    /// <summary>Metres, in the world's directions.</summary>
    public Vector3 Offset { get; init; }

    protected override void LateUpdate()
    {
        if (AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar() is { } avatar)
            Transform.Position = avatar.HeadTransform.Position + Offset;
    }
}
