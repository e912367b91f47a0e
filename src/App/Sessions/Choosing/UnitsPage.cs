/*
 * Fills a page with a header and a scrolling grid that has one card for each unit, and hands a
 * click on a card to the caller's pick. Without units the header says so and the grid stays empty.
 */
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Choosing;

/// <summary>Cards of units, four side by side.</summary>
internal static class UnitsPage
{
    private const float Top = 104;

    public static void Fill(Group page, IReadOnlyList<UnitInfo> units, Action<UnitInfo> pick)
    {
        var header = page.AddColumn(Space.Hair).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        header.AddText(Localisation.GetText("unitList/title"), TypeStyle.Display);
        string hint = units.Count == 0 ? "unitList/empty" : "unitList/hint";
        header.AddText(Localisation.GetText(hint), colour: Palette.TextSoft);
        // The focus ring of a card reaches beyond it.
        const float Reach = Surface.FocusReach;
        // The list is wider than the header by Reach on both sides, and its padding takes the same
        // amount back, so the cards still begin at MarginX.
        var list = page.AddChild<ScrollView>().Fill(new Edges(Metrics.MarginX - Reach, Top, Metrics.MarginX - Reach, 0));
        list.MakesRoomForBar = false;
        list.Content.Padding = new Edges(Reach, Reach, Reach, Metrics.MarginY);
        var cards = list.Content.AddGrid(columns: 4, Space.Normal);
        foreach (var unit in units)
            UnitCard.AddTo(cards, unit, () => pick(unit));
    }
}
