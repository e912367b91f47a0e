using Mirevo.People;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Avatars.Clothes;

/// <summary>Decides what somebody wears, and finds something else if that cannot be put on.</summary>
public static class AvatarClothingCoordinator
{
    /// <summary>Learners wear what they have chosen, others what the unit wants.</summary>
    /// <param name="npcCustomisationOutfitID">Null leaves it to them.</param>
    public static Task Dress(Avatar avatar, bool isUserAvatar, string? npcCustomisationOutfitID = null) => ApplyOutfitThenFallback(
        avatar.Object.Get<SwapAvatarOutfitv05>(),
        isUserAvatar ? UserProfileManager.Instance?.UserProfile.CurrentOutfit : npcCustomisationOutfitID,
        avatar.Info);

    /// <summary>The first outfit of this kind of body that is offered to anybody; null for those without a wardrobe.</summary>
    public static string? ResolveRigFallbackOutfitID(AvatarInfo avatarInfo) =>
        avatarInfo.RigType == AvatarRigType.Unset || avatarInfo.DefaultOutfits.Count == 0
            ? null
            : OutfitBank_v05.Current.GetByRigAndCategory(avatarInfo.RigType, OutfitBank_v05.AllCategory).FirstOrDefault()?.ID;

    private static async Task ApplyOutfitThenFallback(SwapAvatarOutfitv05 outfit, string? primaryOutfitID, AvatarInfo wearer)
    {
        string?[] choices = [primaryOutfitID, wearer.GetDefaultOutfitID(OutfitBank_v05.CasualSet), ResolveRigFallbackOutfitID(wearer)];
        foreach (string choice in choices.OfType<string>().Where(static id => id.Length > 0).Distinct())
        {
            var result = await outfit.PutOnAsync(choice);
            bool isDressed = result == SwapAvatarOutfitv05.Result.NotLoaded && outfit.CurrentOutfitID.Length > 0;
            if (isDressed || result is SwapAvatarOutfitv05.Result.Worn or SwapAvatarOutfitv05.Result.Overtaken)
                return;
        }
        outfit.RemoveOutfit();
    }
}
