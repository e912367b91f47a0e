namespace Mirevo.UI.Lists;

/// <summary>Says which of several pages shows.</summary>
public sealed class PaginationCounter : BoxComponent
{
    /// <summary>More than these would not fit on a dialog, and nobody counts them.</summary>
    private const int MostDots = 12;

    private PageDots _dots = null!;
    private Text _numbers = null!;

    public enum PaginationTypes
    {
        /// <summary>Many pages show as numbers nevertheless.</summary>
        Dots,
        Numbers,
    }

    public PaginationTypes PaginationType { get; set; }

    public int TotalPages { get; private set; }

    /// <summary>From 1.</summary>
    public int CurrentPage { get; private set; }

    public void Setup(int totalPages)
    {
        TotalPages = totalPages;
        bool hasDots = PaginationType == PaginationTypes.Dots && totalPages <= MostDots;
        (_dots.Object.ActiveSelf, _numbers.Object.ActiveSelf) = (hasDots, !hasDots);
        _dots.Count = totalPages;
        SetCurrentPage(totalPages);
        _numbers.Sized(_numbers.ContentWidth); // The arrows beside it stay where they are.
        SetCurrentPage(1);
    }

    /// <param name="currentPage">From 1.</param>
    public void SetCurrentPage(int currentPage)
    {
        CurrentPage = currentPage;
        _dots.Page = currentPage - 1;
        // Digits and slash keep their order in every language.
        _numbers.Value = $"\u2066{currentPage} / {TotalPages}\u2069";
    }

    protected override void Build()
    {
        Object.Add<Row>();
        _dots = this.AddChild<PageDots>();
        _numbers = this.AddText("", TypeStyle.LabelSmall);
        _numbers.Align = Align.Centre;
    }
}
