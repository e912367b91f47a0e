/*
 * Checks the Pagination control: its arrows, limits, page numbers, refilling, and its modes with
 * neighbouring cards and with groups of columns. The tests build a holder whose children are the
 * pages, and SetUp hands it to the control. Setup has to be called again when the children have
 * changed. CurrentPage counts from 0, and in a row of columns it is the first column in view.
 */
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class PaginationTests : IDisposable
{
    private readonly PopupApp _app = new();
    private readonly Pagination _pagination;

    public PaginationTests() => _pagination = _app.Screen.AddChild<Pagination>().Pin(Anchor.Bottom);

    private IReadOnlyList<Button> Arrows => _pagination.Object.FindAllInChildren<Button>();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ArrowsLeadThroughThePagesAndRestAtTheEnds()
    {
        int appeared = 0;
        // Attached before the pages are set up, so the single call expected below covers the setup
        // and the three clicks together.
        _pagination.OnPageAppear.Add(() => appeared++);
        var pages = AddPages(3);
        Assert.Equal([false, true], Arrows.Select(static arrow => arrow.IsInteractable));

        // The second click comes while the first page is still leaving.
        _app.Click(Arrows[1]);
        _app.Click(Arrows[1]);
        Assert.Equal([true, false], Arrows.Select(static arrow => arrow.IsInteractable));
        // The arrow is disabled at the last page, so this click must change nothing.
        _app.Click(Arrows[1]);
        _app.App.Run(1);
        Assert.Equal([pages[2]], pages.Where(static page => page.ActiveSelf));
        Assert.Equal(1, appeared);
    }

    /// <summary>
    /// With three pages the places run from 0 to 2: 12 is brought down to 2, and -3 up to 0.
    /// </summary>
    [Theory]
    [InlineData(12, 2)]
    [InlineData(-3, 0)]
    [InlineData(1, 1)]
    public void ARememberedPageThatIsGoneGivesTheNearest(int remembered, int shown)
    {
        var pages = AddPages(3);
        _pagination.GotoItem(remembered);
        Assert.Equal(shown, _pagination.CurrentPage);
        Assert.True(pages[shown].ActiveSelf);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WhatFitsOnAPageHasNoArrowsAndBreaksNothing(int count)
    {
        AddPages(count);
        // Neither a place that is out of range nor a step forward may fail or move on when there
        // is at most one page.
        _pagination.GotoItem(4);
        _pagination.Next();
        Assert.Equal(0, _pagination.CurrentPage);
        Assert.False(_pagination.Object.ActiveSelf);
    }

    [Fact]
    public void ListsCanBeFilledAnew()
    {
        var pages = AddPages(3);
        foreach (var page in pages)
            page.Destroy();
        // After the old pages are destroyed, the holder has a single child. Setup must count anew,
        // hide the arrows and show the fresh page.
        var fresh = _pagination.PageHolder!.Box().AddColumn();
        _pagination.Setup();
        Assert.False(_pagination.Object.ActiveSelf);
        Assert.True(fresh.Object.ActiveSelf);
    }

    [Fact]
    public void ManyPagesAreCountedInNumbers()
    {
        AddPages(100);
        Assert.True(_pagination.Box.Size.X < 200);
        _pagination.GotoItem(41);
        // Place 41 is shown as 42. The two invisible characters isolate the text as left to right,
        // so that its numbers keep their order within right-to-left text.
        Assert.Equal("\u206642 / 100\u2069", _pagination.Object.FindInChildren<Text>()!.Value);
    }

    [Fact]
    public void ADialogOfPagesIsAnsweredByTheOneThatShows()
    {
        var dialog = _app.Screen.AddDialog<DialogUI>("Pages");
        dialog.Show();
        var pagination = dialog.AddChild<Pagination>();
        pagination.PageHolder = dialog.AddChild<Box>().Object;
        for (int i = 0; i < 3; i++)
            pagination.PageHolder.Box().AddColumn();
        pagination.Setup();
        pagination.Next();
        // Hands the page that shows to the dialog as its answer: Next went from 0 to 1.
        pagination.Object.Add<PaginationContextualDialogSelection>().OnSelection();
        Assert.Equal(1, dialog.SelectedOption);
    }

    [Theory]
    [InlineData(Direction.LeftToRight)]
    [InlineData(Direction.RightToLeft)]
    public void APressOnTheNextCardBringsItToTheMiddle(Direction direction)
    {
        _app.Screen.Box.Direction = direction;
        int played = -1;
        var row = _app.Screen.AddRow(spacing: 16).Pin(Anchor.TopLeft, x: 80, y: 84);
        for (int i = 0; i < 4; i++)
        {
            // The loop has one variable for all rounds, so without this copy each button would
            // report the final value.
            int card = i;
            row.AddButton(ControlStyle.Card, () => played = card).Sized(864, 428);
        }
        _pagination.ShowsNeighbours = true;
        SetUp(row);

        // The first card reaches from 80 to 944, and the second starts at 960 after the gap of 16,
        // so 1000 hits its edge. 24 is the mirrored place on a screen 1024 wide.
        var atTheEndOfTheLine = new Vector2(direction == Direction.LeftToRight ? 1000 : 24, 300);
        _app.Click(atTheEndOfTheLine);
        _app.App.Run(1);
        // The first press only turns the page and leaves played at -1. The card is pressed for
        // real once it is in the middle.
        Assert.Equal((1, -1), (_pagination.CurrentPage, played));
        _app.Click(new Vector2(512, 300));
        Assert.Equal((1, 1), (_pagination.CurrentPage, played));
    }

    [Fact]
    public void ARowOfColumnsStopsWhereItsLastOnesShow()
    {
        var row = _app.Screen.AddRow(spacing: 16).Pin(Anchor.TopLeft);
        for (int i = 0; i < 10; i++)
            row.AddColumn().Sized(100, 100);
        (_pagination.MaxGroupSizePerPage, _pagination.ColumnItemCount) = (4, 4);
        SetUp(row);

        var dots = _pagination.Object.FindInChildren<PageDots>()!;
        var seen = new List<(int Column, int Dot)>();
        for (int i = 0; i < 4; i++)
        {
            seen.Add((_pagination.CurrentPage, dots.Page));
            _pagination.Next();
        }
        // Of ten columns four are in view, so the last useful start is 10 - 4 = 6 and not 8. A
        // further step stays there. Three dots are enough for groups of 4, 4 and 2.
        Assert.Equal([(0, 0), (4, 1), (6, 2), (6, 2)], seen);
        Assert.Equal(3, dots.Count);
    }

    private List<SceneObject> AddPages(int count)
    {
        var holder = _app.Screen.AddChild<Box>().Fill();
        for (int i = 0; i < count; i++)
            holder.AddColumn().Fill();
        SetUp(holder);
        // A list of its own, so a test can destroy the pages while walking through it.
        return [.. holder.Object.Children];
    }

    private void SetUp(Component holder)
    {
        // The holder comes first, since Setup reads the pages from it.
        _pagination.PageHolder = holder.Object;
        _pagination.Setup();
    }
}
