/*
 * Fills the outfit panel for the learner's own avatar and puts on what they choose. The base class
 * calls Populate first, closes the popup if that returns false, and otherwise passes the choice to
 * Change.
 */
using Mirevo.Avatars;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Menus.Hub;

/// <summary>Dresses the learner for every occasion, until a unit asks for something else.</summary>
internal sealed class OutfitPopup : ChoicePopup<OutfitSelectionUI>
{
    private static AvatarManager People => AvatarManager.Instance!;

    protected override async Task<bool> Populate()
    {
        bool isThere = await People.ReEmbodyUserAvatarFromProfile();
        // The avatar is only read once embodying it has succeeded; a count of 0 outfits also ends
        // in false.
        if (isThere && Panel.PopulateForCategory(
            People.UserAvatar!.Info, category: null, UserProfileManager.Instance!.UserProfile.CurrentOutfit) > 0)
            return true;
        MVLogger.Log(
            "ApplicationUI: no outfits to show for current avatar/category, skipping outfit selection.", LogClassification.Error);
        return false;
    }

    protected override Task Change(string choice) => People.ChangeUserOutfit(choice, persistAsDefault: true);
}
