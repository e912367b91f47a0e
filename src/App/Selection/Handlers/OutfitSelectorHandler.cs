using Mirevo.Avatars;
using Mirevo.Core.Errors;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;

namespace Mirevo.Selection.Handlers;

/// <summary>The last panel: asks for clothes that suit the unit, if the learner does not wear any. Then the unit begins.</summary>
public sealed class OutfitSelectorHandler : SelectorHandler<OutfitSelectionUI, string>
{
    private static AvatarManager People => AvatarManager.Instance!;

    protected override async Task<bool> Populate()
    {
        var unit = ContentTracker.Current.CurrentUnitInfo!;
        string category = DressCode.Of(unit);
        MVLogger.Log($"OutfitSelector: category='{category}', currentOutfit='{Profile.CurrentOutfit}'.");
        if (DressCode.IsMet(unit))
        {
            Finish();
            return false;
        }
        if (!await People.ReEmbodyUserAvatarFromProfile())
        {
            ErrorHandlingManager.Instance?.HandleError(
                ErrorConsts.OUTFIT_SELECTION_NO_AVATAR_LOADED, $"The avatar '{Profile.CurrentAvatar}' cannot be loaded.");
            GoBack();
            return false;
        }
        int count = Panel.PopulateForCategory(People.UserAvatar!.Info, category, Profile.CurrentOutfit);
        if (count == 0)
        {
            MVLogger.Log($"OutfitSelector: no outfits to show for category '{category}'.", LogClassification.Error);
            Finish();
            return false;
        }
        MVLogger.Log($"OutfitSelector: showing outfit picker for category '{category}' ({count} outfits).");
        return true;
    }

    protected override void Choose(string outfit) => Menu.Run(Change(outfit));

    private async Task Change(string outfit)
    {
        MVLogger.Log($"OutfitSelector: user selected outfit '{outfit}'");
        Panel.IsBusy = true;
        bool isDone = await People.ChangeUserOutfit(outfit, persistAsDefault: true);
        Panel.IsBusy = false;
        if (isDone)
            Finish();
    }

    private void Finish() => Close(Menu.SetLaunchParametersAndComplete);
}
