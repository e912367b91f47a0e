/*
 * Puts the learner's avatar in place, offers outfits for the occasion and applies the chosen one,
 * asking again while that fails. It ends early if the avatar or the outfits are missing.
 * OutfitSelectionNode sets the properties beforehand and reads WasBackPressed on exit to pick its
 * port.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection.Steps;

/// <summary>Lets the learner choose what to wear.</summary>
public sealed class OutfitSelectionSequence : PanelSequence<OutfitSelectionUI, string>
{
    /// <summary>The occasion.</summary>
    public string OutfitStyle { get; set; } = OutfitBank_v05.CasualSet;

    public bool BackButtonEnabled { get; set; }

    public bool WasBackPressed => HasGoneBack;

    private static AvatarManager People => AvatarManager.Instance!;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        var embodied = People.ReEmbodyUserAvatarFromProfile();
        yield return embodied;
        // The order matters: Populate reads UserAvatar, so it runs only once the avatar has been
        // embodied.
        if (!embodied.GetAwaiter().GetResult() || !Populate())
        {
            MVLogger.Log($"OutfitSelectionSequence: no outfits to show for category '{OutfitStyle}'.", LogClassification.Error);
            UserSkipTriggered = true;
            // The panel has not been shown yet, so there is nothing to close.
            yield break;
        }
        if (BackButtonEnabled)
            Panel.OnCancel(GoBack);
        for (bool isDone = false; !isDone;)
        {
            yield return AskCR();
            // Going back also ends the wait but sets no Choice, which would be null or left from a
            // failed attempt.
            if (HasGoneBack)
                break;
            Panel.IsBusy = true;
            var change = People.ChangeUserOutfit(Choice!, persistAsDefault: true);
            yield return change;
            isDone = change.GetAwaiter().GetResult();
            Panel.IsBusy = false;
        }
        yield return CloseCR();
    }

    private bool Populate() =>
        Panel.PopulateForCategory(People.UserAvatar!.Info, OutfitStyle, UserProfileManager.Instance!.UserProfile.CurrentOutfit) > 0;
}
