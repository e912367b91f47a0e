/*
 * Lets the learner pick an avatar before the next panel, or passes straight on when none is
 * needed. Populate returns true only once the panel is filled; before it returns false it has
 * already left or gone back by itself. A choice runs Change through the menu, and the handler
 * leaves for Data.NextPanel only if the avatar was really changed.
 */
using Mirevo.Avatars;
using Mirevo.Core.Errors;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;

namespace Mirevo.Selection.Handlers;

/// <summary>Asks learners who they want to be, if they have no avatar, or theirs is gone. An onboarding asks by itself.</summary>
public sealed class AvatarSelectorHandler : SelectorHandler<AvatarSelectionUI, string>
{
    protected override Task<bool> Populate()
    {
        var unit = ContentTracker.Current.CurrentUnitInfo!;
        if (AvatarBank.Current.IsAvatarAvailable(Profile.CurrentAvatar)
            || unit.IsOnboardingUnit || ScenarioManager.Instance!.ShouldWeRunOnboardingForUnit(unit, null))
        {
            MVLogger.Log($"AvatarSelector: avatar already valid, requesting next panel '{Data.NextPanel}'.");
            Leave(Data.NextPanel, Data.PreviousPanel);
            return Task.FromResult(false);
        }
        var people = AvatarBank.Current.GetUserAvatars();
        if (people.Count == 0)
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.AVATAR_SELECTION_FAILED, "There are no avatars to choose from.");
            GoBack();
            return Task.FromResult(false);
        }
        if (!string.IsNullOrEmpty(Profile.CurrentAvatar)) // Whoever never had one has lost none.
            Panel.RootLocalisationID = "settings/userProfile/repickAvatar";
        Panel.Populate(people, Profile.CurrentAvatar);
        Panel.OnCancel(null);
        return Task.FromResult(true);
    }

    protected override void Choose(string avatar) => Menu.Run(Change(avatar));

    private async Task Change(string avatar)
    {
        Panel.IsBusy = true;
        bool isDone = await AvatarManager.Instance!.ChangeUserAvatar(avatar);
        // Cleared before the result is looked at, so that after a refused change the panel stays
        // open and the learner can choose again.
        Panel.IsBusy = false;
        if (isDone)
            Leave(Data.NextPanel, Data.PreviousPanel);
    }
}
