/*
 * Shows the categories as the menu's first page and ends once one is chosen. Run creates the
 * panel, sets its selection callback, fills it and then shows it. On a choice the panel hides
 * first; only then is the next panel requested and the activity marked as done.
 */
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph.Activities;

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
            // The card stands for ModulesFlat even with many modules; from 10 on, this call turns
            // it into Series.
            Menu.RequestPanel(ContentCategories.GetNextPanel(category));
            State = ActivityState.Done;
        }));
        Populate();
        _panel.Corner.Populate(Menu);
        _panel.Show();
    }

    private void Populate()
    {
        var categories = ContentCategories.Describe();
        // Outside class mode, or if the class has no name, the general title is used.
        string? className = IsForClass ? Profile.UserSessionConfig.ClassName : null;
        _panel.Populate(
            string.IsNullOrEmpty(className) ? Localisation.GetText("dialog/content/category/title") : TextUtils.AsLiteral(className),
            Localisation.GetText(categories.Count > 0 ? "dialog/content/category/description" : "errors/noContent/text"),
            categories);
    }
}
