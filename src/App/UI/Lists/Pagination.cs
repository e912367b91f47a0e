using Mirevo.Voice.Sounds;

namespace Mirevo.UI.Lists;

/// <summary>The learner has turned to another page, which is on its way in.</summary>
/// <param name="Number">From 1.</param>
public sealed record PageTurnedEvent(SceneObject Page, int Number, int Count) : EventBase;

/// <summary>Arrows that lead through pages, and a counter between them. They are gone where a single page is enough.</summary>
public sealed class Pagination : BoxComponent
{
    private Button _previous = null!;
    private PaginationCounter _counter = null!;
    private Button _next = null!;
    private PageView? _view;

    /// <summary>A page has come in after the learner turned to it.</summary>
    public Signal OnPageAppear { get; } = new();

    /// <summary>
    /// Its children are the pages. If it is a <see cref="Row"/>, they are its columns, and it has to be as wide as they are.
    /// </summary>
    public SceneObject? PageHolder { get; set; }

    /// <summary>Columns that show at once.</summary>
    public int MaxGroupSizePerPage { get; set; } = 1;

    /// <summary>Columns that an arrow moves by.</summary>
    public int ColumnItemCount { get; set; } = 1;

    /// <summary>The columns beside those of the page show faintly, and lead there when pressed.</summary>
    public bool ShowsNeighbours { get; set; }

    /// <summary>From 0. In a row it is the first column that shows.</summary>
    public int CurrentPage { get; private set; }

    /// <summary>The page that shows, and its number from 1; null without pages.</summary>
    public PageTurnedEvent? Shown =>
        _view?.Pages.ElementAtOrDefault(CurrentPage) is { } page ? new(page.Object, _counter.CurrentPage, _counter.TotalPages) : null;

    private int LastPage => Math.Max(0, (_view?.Pages.Count ?? 0) - MaxGroupSizePerPage);

    /// <summary>Takes in what the holder has now, and begins with the first page.</summary>
    public void Setup()
    {
        _view = PageHolder is null ? null : MakeView(PageHolder);
        _view?.Collect();
        _counter.Setup((int)MathF.Ceiling((_view?.Pages.Count ?? 0) / (float)MaxGroupSizePerPage));
        Object.ActiveSelf = _counter.TotalPages > 1;
        GotoItem(0);
    }

    /// <summary>Shows a page at once; the nearest there is, if it is gone.</summary>
    public void GotoItem(int index)
    {
        CurrentPage = Math.Clamp(index, 0, LastPage);
        if (_view?.Pages.Count > 0)
            _view.JumpTo(CurrentPage);
        ShowPlace();
    }

    public void Next() => Turn(CurrentPage + ColumnItemCount);

    public void Previous() => Turn(CurrentPage - ColumnItemCount);

    protected override void Build()
    {
        var row = Object.Add<Row>();
        (row.Spacing, row.Align) = (Space.Normal, Align.Centre);
        _previous = AddArrow("chevron_left", "previous", Previous);
        _counter = this.AddChild<PaginationCounter>();
        _next = AddArrow("chevron_right", "next", Next);
    }

    private Button AddArrow(string icon, string word, Action turn)
    {
        var arrow = this.AddIconButton(icon, $"icons/{word}", turn, ControlStyle.Bare);
        arrow.Object.FindInChildren<Icon>(inactive: true)!.Sized(Metrics.IconLarge + 2, Metrics.IconLarge + 2);
        return arrow;
    }

    private PageView MakeView(SceneObject holder)
    {
        if (holder.Find<Row>() is null)
            return holder.GetOrAdd<PageStack>();
        var row = holder.GetOrAdd<ColumnRow>();
        (row.Count, row.ShowsNeighbours) = (MaxGroupSizePerPage, ShowsNeighbours);
        row.NeighbourPressed.Clear();
        row.NeighbourPressed.Add(Turn);
        return row;
    }

    private void Turn(int page)
    {
        int before = CurrentPage;
        CurrentPage = Math.Clamp(page, 0, LastPage);
        if (CurrentPage == before)
            return;
        AudioController.Instance?.PlayUI(UISounds.Move);
        _view!.Turn(before, CurrentPage).Then(OnPageAppear.Raise);
        ShowPlace();
        EventsManager.Broadcast(Shown!);
    }

    private void ShowPlace()
    {
        // The last page may share columns with the one before.
        _counter.SetCurrentPage(CurrentPage == LastPage ? _counter.TotalPages : CurrentPage / MaxGroupSizePerPage + 1);
        _previous.IsInteractable = CurrentPage > 0;
        _next.IsInteractable = CurrentPage < LastPage;
    }
}
