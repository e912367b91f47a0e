using Mirevo.Activities;
using Mirevo.Core.Errors;
using Mirevo.Menus.Hub;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the kinds of content that the learner has, and ways to get more.</summary>
public sealed class CategorySelectorHandler : ActivityHandler<SelectorData>
{
    private CategorySelectionUI _panel = null!;

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static bool IsForClass => ContentTracker.Current.UserContentMode == ContentTracker.Mode.Class;

    private ContentSelectionSequence Menu => Object.FindInParents<ContentSelectionSequence>()!;

    public override async Task Run()
    {
        await base.Run();
        _panel = this.AddChild<CategorySelectionUI>();
        _panel.OnSelection(category => _panel.Hide(() =>
        {
            Menu.RequestPanel(ContentCategories.GetNextPanel(category));
            State = ActivityState.Done;
        }));
        Populate();
        FillCorner();
        _panel.Show();
    }

    private void Populate()
    {
        var categories = ContentCategories.Describe();
        string? className = IsForClass ? Profile.UserSessionConfig.ClassName : null;
        _panel.Populate(
            string.IsNullOrEmpty(className) ? Localisation.GetText("dialog/content/category/title") : TextUtils.AsLiteral(className),
            Localisation.GetText(categories.Count > 0 ? "dialog/content/category/description" : "errors/noContent/text"),
            categories);
    }

    private void FillCorner()
    {
        if (IsForClass)
            _panel.AddButton("refresh", "menu/refresh", () => Menu.Run(Refresh()));
        _panel.AddButton("keyboard", "menu/enterCode", static () => Open(ApplicationUI.PanelType.Pincode));
        var avatar = AvatarBank.Current.FindAvatarInfoByID(Profile.CurrentAvatar);
        if (avatar is not null || !string.IsNullOrEmpty(Profile.DisplayName))
            _panel.ShowLearner(Profile.DisplayName ?? "", avatar?.CloseupImageSmile);
        _panel.AddButton("menu", "menu/title", static () => Open(ApplicationUI.PanelType.VRMenu), isKnown: true);
    }

    private static void Open(ApplicationUI.PanelType panel) => ApplicationUI.Instance?.OpenPanel(panel);

    /// <summary>The class may have got something new to do.</summary>
    private async Task Refresh()
    {
        UnitLoader.SetLoadingScreen(true);
        bool isDone = await Assignments.Fetch();
        UnitLoader.SetLoadingScreen(false);
        if (isDone)
            Menu.Restart();
        else
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CATEGORY_CUSTOMISATIONS_DOWNLOAD_FAIL, "", Menu.Restart);
    }
}
