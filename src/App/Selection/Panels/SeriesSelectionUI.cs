/*
 * Builds one grid per page under the box from AddPages and answers with a card's index in the
 * whole list, not on its page.
 */
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>Small cards, such as those of series, four to a page. The learner chooses by their number.</summary>
public sealed class SeriesSelectionUI : SelectionPanel<int>
{
    private const int PerPage = 4;
    private const int PerRow = 2;

    private Box _pages = null!;

    public void Populate(string title, IReadOnlyList<SmallDescription> series)
    {
        SetTitle(title);
        for (int first = 0; first < series.Count; first += PerPage)
        {
            var page = _pages.AddGrid(PerRow, Metrics.Gutter).Fill();
            // With 6 items the second page starts at 4, and Min(8, 6) ends it after item 5.
            for (int i = first; i < Math.Min(first + PerPage, series.Count); i++)
            {
                // Each card needs its own copy: the loop's i is shared by the closures and has
                // moved on by the time of a click.
                int number = i;
                page.AddSmallItem(series[i], () => Select(number));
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
