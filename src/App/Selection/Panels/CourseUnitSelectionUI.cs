/*
 * Lays the units of a course out in grids and opens the page of the first one whose status is
 * Play. Items keeps the cards in course order across all pages, which the search for that page
 * relies on.
 */
using Mirevo.Selection.Cards;
using Mirevo.Sessions.Courses;

namespace Mirevo.Selection.Panels;

/// <summary>The units of a course in their order, eight to a page.</summary>
public sealed class CourseUnitSelectionUI : SelectionPanel<Unit>
{
    private const int PerPage = 8;
    private const int PerRow = 4;

    private readonly List<CourseUnitItem> _items = [];
    private Box _pages = null!;

    public IReadOnlyList<CourseUnitItem> Items => _items;

    public void Populate(CourseOffer course)
    {
        SetTitle(course.Title);
        foreach (var part in (course.Course.Units ?? []).Chunk(PerPage))
        {
            var page = _pages.AddGrid(PerRow, Metrics.Gutter).Fill();
            foreach (var unit in part)
                AddCard(page, course.Course, unit);
        }
        Pagination.Setup();
        // Index 9 gives 9 / 8 = 1, the second page; without a match, -1 / 8 is 0, the first.
        Pagination.GotoItem(_items.FindIndex(static item => item.GetStatus() is StatusUI.Status.Play) / PerPage);
    }

    protected override void Build()
    {
        base.Build();
        _pages = AddPages();
    }

    private void AddCard(Grid page, Course course, Unit unit)
    {
        var item = page.AddChild<CourseUnitItem>();
        _items.Add(item);
        // The card is already in the list, so the numbers start at 1 and run on across pages.
        item.SetUnit(course, unit, _items.Count);
        item.Clicked.Add(() => Select(unit));
    }
}
