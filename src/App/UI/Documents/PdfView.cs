/*
 * Shows one page of a PDF at a time, as a picture in a scrolling area above a footer for turning
 * pages. Open stores the document and goes to the first page; from then on the footer buttons call
 * TurnTo, which updates the controls at once and starts the drawing in the background. Page is
 * what ties these together: work that ends after another turn compares its own number with it and
 * gives up.
 */
using Mirevo.Engine.Timing;
using Mirevo.UI.Lists;

namespace Mirevo.UI.Documents;

/// <summary>Shows a document page by page.</summary>
public sealed class PdfView : BoxComponent
{
    private PdfDocument? _document;
    private ScrollView _scroll = null!;
    private Picture _picture = null!;
    private Row _footer = null!;
    private Button _previous = null!;
    private PaginationCounter _counter = null!;
    private Button _next = null!;

    /// <summary>The page that shows or is on its way, from 0.</summary>
    public int Page { get; private set; }

    public int PageCount => _document?.PageCount ?? 0;

    public void Open(PdfDocument document)
    {
        _document = document;
        // A single page leaves nothing to turn to, so the footer stays hidden.
        _footer.Object.ActiveSelf = PageCount > 1;
        _counter.Setup(PageCount);
        TurnTo(0);
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Small;
        _scroll = this.AddChild<ScrollView>().Grow();
        _scroll.MakesRoomForBar = false;
        _scroll.Content.Padding = new Edges(0, 0, Space.Normal, 0);
        _picture = _scroll.Content.AddChild<Picture>();
        _footer = this.AddRow(Space.Normal, Align.Centre);
        _previous = _footer.AddIconButton("chevron_left", "icons/previous", () => TurnTo(Page - 1), ControlStyle.Bare);
        _counter = _footer.AddChild<PaginationCounter>();
        _counter.PaginationType = PaginationCounter.PaginationTypes.Numbers;
        _next = _footer.AddIconButton("chevron_right", "icons/next", () => TurnTo(Page + 1), ControlStyle.Bare);
        _footer.Object.ActiveSelf = false;
    }

    private void TurnTo(int page)
    {
        Page = page;
        // Page counts from 0 and the counter from 1: of 5 pages, page 4 shows as 5 and locks the
        // next button.
        _counter.SetCurrentPage(page + 1);
        _previous.IsInteractable = page > 0;
        _next.IsInteractable = page < PageCount - 1;
        DrawAsync(page).Forget("Drawing a page");
    }

    private async Task DrawAsync(int page)
    {
        float density = Box.Canvas?.Density ?? 1;
        // Layout size times density gives the pixels to draw: a width of 400 at density 2 asks for
        // 800.
        var image = await _document!.DrawAsync(page, (int)(_picture.Box.Size.X * density));
        // During the wait the view may have gone or the learner turned on. Nobody takes the
        // picture over then, so it is disposed of here.
        if (!this.Exists() || page != Page)
        {
            image.Dispose();
            return;
        }
        _picture.ShowOwn(image);
        _scroll.Offset = 0;
        if (Keys.ScreenReader.Value)
            await DescribeAsync(page);
    }

    /// <summary>For those who have it read aloud.</summary>
    private async Task DescribeAsync(int page)
    {
        // Read only after the picture stands, and checked again afterwards, since this second wait
        // leaves time for another turn.
        string text = await _document!.ReadTextAsync(page);
        if (!this.Exists() || page != Page)
            return;
        _picture.Description = text;
        EventsManager.Broadcast(new PageTurnedEvent(_picture.Object, page + 1, PageCount));
    }
}
