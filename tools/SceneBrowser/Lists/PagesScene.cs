/*
 * Lays out ten cards either as pages of a grid or as one long row, with a pagination to move
 * through them. Fill rebuilds the whole canvas through the method it is given, and keeps that
 * method so that Translate can build the same menu again in another language. "Next" works on the
 * pagination of the latest build.
 */
using Mirevo.Engine;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.Lists;

public sealed class PagesScene : ApplicationScene
{
    private const int Cards = 10;

    private Canvas _canvas = null!;
    private GalleryTexts _texts = GalleryTexts.English;
    private Pagination _pagination = null!;
    /// <summary>
    /// Starts as an action that does nothing, so it can be called even before the first Fill.
    /// </summary>
    private Action _fill = static () => { };

    public override string Name => "pages";

    public override string About => "Menus that are longer than a screen: pages that turn, and a row that moves on.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Pages", () => Fill(AddPages)),
        new("Units", () => Fill(AddUnits)),
        new("Next", () => _pagination.Next()),
        new("Arabic", () => Translate(GalleryTexts.Arabic)),
        new("English", () => Translate(GalleryTexts.English)),
    ];

    protected override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        _canvas = new SceneObject("Screen").Add<Canvas>();
        Fill(AddPages);
    }

    private void Translate(GalleryTexts texts)
    {
        _texts = texts;
        Fill(_fill);
    }

    /// <summary>
    /// The order matters: the fill method writes to the new pagination, so that must exist by then,
    /// and Setup has to wait until the cards are there.
    /// </summary>
    private void Fill(Action fill)
    {
        _fill = fill;
        foreach (var old in _canvas.Object.Children)
            old.Destroy();
        _canvas.Box.Direction = _texts.Direction;
        _canvas.AddChild<Background>("Veil").Fill().Surface = Surface.Veil;
        _pagination = _canvas.AddChild<Pagination>().Pin(Anchor.Bottom, y: 16);
        fill();
        _pagination.Setup();
    }

    private void AddPages()
    {
        var pages = _canvas.AddChild<Box>("Pages").Fill(new Edges(Metrics.MarginX, 84, Metrics.MarginX, 64));
        _pagination.PageHolder = pages.Object;
        // Starts pages at cards 0, 4 and 8. The minimum ends the last one at card 9, so ten cards
        // give pages of four, four and two.
        for (int first = 0; first < Cards; first += 4)
        {
            var page = pages.AddGrid(columns: 2, Metrics.Gutter).Fill();
            for (int i = first; i < Math.Min(first + 4, Cards); i++)
                AddCard(page, i).Sized(height: 206);
        }
    }

    private void AddUnits()
    {
        // The cards are direct children of the page holder, so here each card is a page of its
        // own, with its neighbours in view beside it.
        var units = _canvas.AddRow(Metrics.Gutter).Pin(Anchor.TopLeft, x: 80, y: 84);
        (_pagination.PageHolder, _pagination.ShowsNeighbours) = (units.Object, true);
        for (int i = 0; i < Cards; i++)
            AddCard(units, i).Sized(864, 428);
    }

    /// <summary>
    /// Numbers count from 0 and are shown from 1. The English phrases are keys into the current
    /// texts, so they stay the same in each language.
    /// </summary>
    private Button AddCard(Component page, int number)
    {
        var card = page.AddButton(ControlStyle.Card, static () => { });
        card.Object.Add<Column>().Padding = Metrics.CardPadding;
        card.AddText($"{_texts["Hard question"]} {number + 1}", TypeStyle.Heading);
        card.AddText(_texts["What drew you to this job?"], TypeStyle.BodySmall, Palette.TextSoft);
        return card;
    }
}
