using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>Units to look at one by one. The learner chooses by their number.</summary>
public class ModuleSelectionUI : SelectionPanel<UnitChoice>
{
    private readonly List<LargeUnitItem?> _moduleItems = [];
    private Row _cards = null!;

    /// <summary>Null where there is only a line in place of the card.</summary>
    public IReadOnlyList<LargeUnitItem?> ModuleItems => _moduleItems;

    /// <param name="units">Null for what this application has no card for.</param>
    public void Populate(string title, string description, IReadOnlyList<UnitDescription?> units)
    {
        SetTitle(title, description);
        foreach (var unit in units)
            AddCard(unit, _moduleItems.Count);
        Pagination.Setup();
    }

    protected override void Build()
    {
        base.Build();
        float side = (Metrics.ScreenWidth - LargeUnitItem.Width) / 2;
        _cards = this.AddRow(Metrics.Gutter).Pin(Anchor.TopLeft, side, ContentTop);
        (Pagination.PageHolder, Pagination.ShowsNeighbours) = (_cards.Object, true);
    }

    private void AddCard(UnitDescription? unit, int number)
    {
        if (unit is null)
        {
            _moduleItems.Add(null);
            var page = _cards.AddChild<Box>().Sized(LargeUnitItem.Width, LargeUnitItem.Height);
            page.AddText(Localisation.GetText("unknownContent/line"), colour: Palette.TextSoft).Pin(Anchor.Centre);
            return;
        }
        var card = _cards.AddChild<LargeUnitItem>();
        card.Populate(unit);
        card.Started.Add(() => Select(new UnitChoice(number)));
        card.Restarted.Add(() => Select(new UnitChoice(number, IsRestart: true)));
        _moduleItems.Add(card);
    }
}

/// <param name="Number">Its place among the offered units, from 0.</param>
/// <param name="IsRestart">The learner wants to begin anew.</param>
public readonly record struct UnitChoice(int Number, bool IsRestart = false);
