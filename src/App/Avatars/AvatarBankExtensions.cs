using Mirevo.People;

namespace Mirevo.Avatars;

public static class AvatarBankExtensions
{
    /// <summary>Whom an object of the scene shows: by its <see cref="Avatar"/>, or by its name if there is none.</summary>
    public static AvatarInfo? FindAvatarInfoForAvatarObject(this AvatarBank bank, SceneObject item)
    {
        var avatar = item.FindInParents<Avatar>(inactive: true) ?? item.FindInChildren<Avatar>(inactive: true);
        return avatar?.Info ?? bank.FindAvatarInfoByID(item.Name);
    }

    public static string? ResolveDefaultOutfitIDForAvatarObject(this AvatarBank bank, SceneObject item, string baseSet) =>
        bank.FindAvatarInfoForAvatarObject(item)?.GetDefaultOutfitID(baseSet);
}
