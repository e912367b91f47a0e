using Mirevo.Core.Texts;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Selection;
using Mirevo.Selection.Panels;

namespace Mirevo.SceneBrowser.Menu;

public sealed class CategoriesScene : MenuScene
{
    public override string Name => "categories";

    public override string About => "The first page of the menu.";

    protected override void Show(Canvas canvas)
    {
        var panel = canvas.AddChild<CategorySelectionUI>();
        panel.Populate(
            Localisation.GetText("dialog/content/category/title"),
            Localisation.GetText("dialog/content/category/description"),
            [
                Make(PanelType.Modules, 12, "panel-interview"),
                Make(PanelType.Courses, 5, "active-listening"),
                Make(PanelType.Exercises, 30, "onboarding"),
                Make(PanelType.Simulators, 8, "difficult-talk"),
            ]);
        panel.Show();
    }

    private static CategoryDescription Make(PanelType category, int count, string picture)
    {
        string term = $"dialog/content/category/{category}".ToLowerInvariant();
        string number = $"{count} {Localisation.GetText("UNITS")}";
        return new(category, Localisation.GetText($"{term}/title"), number, Localisation.GetText($"{term}/description"), PictureOf(picture));
    }
}
