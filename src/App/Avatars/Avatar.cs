namespace Mirevo.Avatars;

/// <summary>Somebody in the scene, made from an entry of the <see cref="AvatarBank"/>.</summary>
public sealed class Avatar(AvatarInfo info) : Component
{
    public AvatarInfo Info { get; } = info;
}
