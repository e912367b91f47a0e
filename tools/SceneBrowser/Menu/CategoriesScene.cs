/*
 * Fills the first menu page with four made-up categories, a learner's name and two corner buttons
 * that do nothing. Name and title are kept in fields because each refill builds a new panel, and
 * Show reads them from there. The long names therefore stay when the language changes.
 */
using Mirevo.Core.Texts;
using Mirevo.People;
using Mirevo.Selection;
using Mirevo.Selection.Panels;

namespace Mirevo.SceneBrowser.Menu;

public sealed class CategoriesScene : MenuScene
{
    private string _learner = "Robin";
    /// <summary>
    /// Null means the title comes from the localised texts at each Show, and so follows the
    /// language.
    /// </summary>
    private string? _className;

    public override string Name => "categories";

    public override string About => "The first page of the menu.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        .. base.Steps,
        new("Long names", () => Call(
            "Maximiliane Oberhauser-Schreiber",
            "Bewerbungstraining für den Wiedereinstieg, Gruppe B, Winter 2026/27, mit Videoaufnahmen")),
    ];

    protected override void Show(Canvas canvas)
    {
        var panel = canvas.AddChild<CategorySelectionUI>();
        panel.Corner.AddButton("refresh", "menu/refresh", static () => { }, isKnown: true);
        panel.Corner.AddButton("keyboard", "menu/enterCode", static () => { });
        panel.Corner.ShowLearner(_learner, AvatarBank.Current.GetUserAvatars()[0].CloseupImageSmile);
        panel.Populate(
            _className ?? Localisation.GetText("dialog/content/category/title"),
            Localisation.GetText("dialog/content/category/description"),
            [
                Make(PanelType.Modules, 12, "panel-interview"),
                Make(PanelType.Courses, 5, "active-listening"),
                Make(PanelType.Exercises, 30, "onboarding"),
                Make(PanelType.Simulators, 8, "difficult-talk"),
            ]);
        panel.Show();
    }

    private void Call(string learner, string className)
    {
        (_learner, _className) = (learner, className);
        // Comes after the fields are set, since Show reads them during the refill.
        Refill();
    }

    private static CategoryDescription Make(PanelType category, int count, string picture)
    {
        // PanelType.Modules gives "dialog/content/category/modules": the enum name must be lowered
        // to match the keys of the texts.
        string term = $"dialog/content/category/{category}".ToLowerInvariant();
        string number = $"{count} {Localisation.GetText("UNITS")}";
        return new(category, Localisation.GetText($"{term}/title"), number, Localisation.GetText($"{term}/description"), PictureOf(picture));
    }
}
