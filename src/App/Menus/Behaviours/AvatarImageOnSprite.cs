/*
 * Looks the avatar up once, on creation, so a later choice does not show; an avatar that the bank
 * lacks adds no picture.
 */
using Mirevo.People;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.Menus.Behaviours;

/// <summary>Shows the face that the learner has chosen.</summary>
public sealed class AvatarImageOnSprite : Component
{
    protected override void OnCreate()
    {
        string? avatar = UserProfileManager.Instance?.UserProfile.CurrentAvatar;
        if (AvatarBank.Current.FindAvatarInfoByID(avatar) is { } info)
            Object.GetOrAdd<Picture>().Load(info.CloseupImage);
    }
}
