using Mirevo.SceneStaging.Environments;

namespace Mirevo.Avatars.Seats;

/// <summary>A place for props on somebody: "Grace/hand", where they bear that name.</summary>
public sealed class AvatarPropLocation(string nameExtension) : PropLocation
{
    public override string GetPath() =>
        Object.FindInParents<Avatar>(inactive: true) is { } avatar ? $"{avatar.Object.Name}/{nameExtension}" : nameExtension;
}
