/*
 * Fills a set of tabs with pages of cards, in English or Arabic. BuildParts makes the tabs and the
 * pagination they use once; each step then has Fill clear the tabs, create them anew and
 * initialise them at the end.
 */
using Mirevo.Engine;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Lists;

public sealed class TabsScene : ApplicationScene
{
    private Canvas _canvas = null!;
    private TabUI _tabs = null!;

    public override string Name => "tabs";

    public override string About => "Tabs whose pages are longer than the screen.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("English", () => Fill(GalleryTexts.English)),
        new("Arabic", () => Fill(GalleryTexts.Arabic)),
        new("One tab", () => Fill(GalleryTexts.English, count: 1)),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        _canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        _tabs = _canvas.AddChild<TabUI>().Fill(new Edges(Metrics.MarginX, 84, Metrics.MarginX, 64));
        // Takes effect in the step "One tab", where Fill creates a single one.
        _tabs.HideTabsIfOnlyOneTab = true;
        _tabs.Pagination = _canvas.AddChild<Pagination>().Pin(Anchor.Bottom, y: 16);
        Fill(GalleryTexts.English);
    }

    /// <summary>
    /// The count may be at most 4, the length of the array of parts below.
    /// </summary>
    private void Fill(GalleryTexts texts, int count = 4)
    {
        _canvas.Box.Direction = texts.Direction;
        _tabs.ClearTabs();
        string[] parts = ["About yourself", "Why this job?", "Hard question", "Still empty"];
        for (int i = 0; i < count; i++)
        {
            // The English phrase is the tab's key in both languages, and just the title is
            // translated.
            var page = _tabs.CreateTab(new TabUI.TabData(parts[i], texts[parts[i]]));
            // Gives the tabs 3, 2, 1 and 0 grids, so the fourth really is empty.
            for (int grid = 0; grid < 3 - i; grid++)
                AddCards(page, texts[parts[i]]);
        }
        _tabs.InitialiseTabs("");
    }

    private static void AddCards(Box page, string text)
    {
        // Six cards in three columns make two rows, and each grid fills the page area.
        var grid = page.AddGrid(columns: 3, Metrics.Gutter).Fill();
        for (int i = 0; i < 6; i++)
        {
            var card = grid.AddButton(ControlStyle.Card, static () => { }).Sized(height: 160);
            card.Object.Add<Column>().Padding = Metrics.CardPadding;
            card.AddText(text, TypeStyle.Heading);
        }
    }
}
