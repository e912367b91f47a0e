/*
 * Fills the inherited Panel with the user avatars and the profile's current one, and hands the
 * learner's choice to AvatarManager.
 */
using Mirevo.Avatars;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Menus.Hub;

/// <summary>Makes the learner somebody else.</summary>
internal sealed class AvatarPopup : ChoicePopup<AvatarSelectionUI>
{
    protected override Task<bool> Populate()
    {
        Panel.Populate(AvatarBank.Current.GetUserAvatars(), UserProfileManager.Instance!.UserProfile.CurrentAvatar);
        // Nothing is awaited here, so the task is already complete.
        return Task.FromResult(true);
    }

    protected override Task Change(string choice) => AvatarManager.Instance!.ChangeUserAvatar(choice);
}
