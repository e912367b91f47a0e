/*
 * Lays prepared units out in pages and gives back the index of the pressed one in the list passed
 * to Populate. States is filled in the same loop, so its entries match that list by index. Seven
 * units make pages that start at 0, 3 and 6, the last with a single card.
 */
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>Units that somebody prepared for the learner, three to a page. They choose by the number.</summary>
public sealed class CustomisedUnitsUI : SelectionPanel<int>
{
    private const string Terms = "dialog/content/customisedUnits";
    private const int PerPage = 3;
    private const int PerRow = 2;

    private readonly List<SmallUnitState?> _states = [];
    private Box _pages = null!;

    /// <summary>Null for what this application does not have.</summary>
    public IReadOnlyList<SmallUnitState?> States => _states;

    public void Populate(IReadOnlyList<SmallDescription> units)
    {
        SetTitle(Localisation.GetText($"{Terms}/title"), Localisation.GetText($"{Terms}/description"));
        for (int first = 0; first < units.Count; first += PerPage)
        {
            var page = _pages.AddGrid(PerRow, Metrics.Gutter).Fill();
            for (int i = first; i < Math.Min(first + PerPage, units.Count); i++)
            {
                int number = i;
                var card = page.AddSmallItem(units[i], () => Select(number));
                // A unit of unknown status still gets a card, which keeps the numbering whole, but
                // it cannot be chosen.
                card.IsInteractable = units[i].Status != StatusUI.Status.Unknown;
                // The search includes inactive objects, so a hidden state is found too.
                _states.Add(card.Object.FindInChildren<SmallUnitState>(inactive: true));
            }
        }
        Pagination.Setup();
    }

    protected override void Build()
    {
        base.Build();
        _pages = AddPages();
    }
}
