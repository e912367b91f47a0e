/*
 * Shows the checkpoints of a unit in pages, either as rows beside a description of the unit or as
 * tiles over the full width. Build makes the page area and an empty side column, then Populate
 * picks the layout, adds the pages and turns to the one with the next checkpoint. A press gives
 * back the checkpoint's index in the whole list, not its place on the page.
 */
using Mirevo.Selection.Cards;
using Mirevo.Sessions.Units;
using Mirevo.UI;

namespace Mirevo.Selection.Panels;

/// <summary>Where a unit can begin. The learner chooses by the checkpoint's place in the list.</summary>
public sealed class CheckpointSelectionUI : SelectionPanel<int>
{
    private const int RowsPerPage = 6;
    private const int TilesPerPage = 8;
    private const int TilesPerRow = 4;
    private const float SideWidth = 304;
    private const float PictureHeight = 172;

    private Box _pages = null!;
    private Column _side = null!;

    public void Populate(UnitDescription unit, CheckpointMenuType menuType, IReadOnlyList<CheckpointDescription> checkpoints)
    {
        SetTitle(unit.Title);
        // Only rows leave space at the side, so only these menu types get the description; the
        // others keep the page area as Build made it.
        bool hasRows = menuType is CheckpointMenuType.Column or CheckpointMenuType.Modular;
        if (hasRows)
            DescribeBeside(unit);
        int perPage = hasRows ? RowsPerPage : TilesPerPage;
        for (int first = 0; first < checkpoints.Count; first += perPage)
            AddPage(checkpoints, first, perPage, hasRows);
        Pagination.Setup();
        // Whole division turns the checkpoint's index into a page: with rows, index 7 gives 7 / 6
        // = 1, the second page. If no checkpoint is next, FindIndex gives -1, and -1 / 6 is 0, so
        // the first page shows.
        Pagination.GotoItem(checkpoints.ToList().FindIndex(static one => one.IsNext) / perPage);
    }

    /// <summary>Another way to play the unit, below its description.</summary>
    public Button AddWay(string icon, string text, Action choose) => _side.AddButton(text, choose, icon: icon);

    protected override void Build()
    {
        base.Build();
        _pages = AddPages();
        _side = this.AddColumn(Space.Tiny).Pin(Anchor.BottomLeft, Metrics.MarginX, 72).Sized(SideWidth);
    }

    private void DescribeBeside(UnitDescription unit)
    {
        // Moves the left edge of the pages past the side column, which would otherwise lie over
        // the rows.
        _pages.Fill(new Edges(Metrics.MarginX + SideWidth + Space.Huge, ContentTop, Metrics.MarginX, ContentBottom));
        var texts = this.AddColumn(Space.Normal).Pin(Anchor.TopLeft, Metrics.MarginX, ContentTop).Sized(SideWidth);
        texts.AddPicture(unit.Image).Sized(height: PictureHeight).Radius = Radius.Card;
        texts.AddText(unit.Description, colour: Palette.TextSoft);
        texts.AddFacts(unit);
    }

    private void AddPage(IReadOnlyList<CheckpointDescription> checkpoints, int first, int count, bool hasRows)
    {
        Component page = hasRows ? _pages.AddColumn(Space.Small).Fill() : _pages.AddGrid(TilesPerRow, Metrics.Gutter).Fill();
        for (int i = first; i < Math.Min(first + count, checkpoints.Count); i++)
        {
            // The lambdas need a copy of their own: they would all share i and select its value
            // after the loop.
            int number = i;
            if (hasRows)
                page.AddCheckpointRow(checkpoints[i], () => Select(number));
            else
                page.AddCheckpointTile(checkpoints[i], () => Select(number));
        }
    }
}
