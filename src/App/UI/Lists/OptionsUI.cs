namespace Mirevo.UI.Lists;

/// <summary>Texts to choose from, on as many pages as they need.</summary>
public abstract class OptionsUI : BoxComponent
{
    private readonly List<Button> _options = [];
    private Box _pages = null!;
    private Pagination _pagination = null!;

    public int MaxPerPage { get; set; } = 5;

    /// <summary>Tags in the texts have no meaning: learners may have written them.</summary>
    public bool AreLiteral { get; set; } = true;

    /// <summary>Can be pressed only while something is chosen.</summary>
    public Button? ConfirmButton { get; set; }

    protected IReadOnlyList<Button> Options => _options;

    public void Populate(IReadOnlyList<string> texts) => Populate(texts, [.. texts.Select(static _ => "")]);

    /// <param name="descriptions">One for each title.</param>
    public void Populate(IReadOnlyList<string> titles, IReadOnlyList<string> descriptions)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(descriptions.Count, titles.Count);
        Scenegraph.DestroyImmediateChildren(_pages.Object);
        _options.Clear();
        foreach (var part in titles.Zip(descriptions).Chunk(MaxPerPage))
            AddPage(part);
        _pagination.Setup();
        Object.ActiveSelf = titles.Count > 0;
        // The panel keeps its height when a page with less on it comes.
        _pages.Height = _pages.Object.Children.Select(static page => page.Box().Size.Y).DefaultIfEmpty().Max();
        ShowChoice();
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Tiny;
        _pages = this.AddChild<Box>("Pages");
        _pagination = this.AddChild<Pagination>();
        _pagination.PageHolder = _pages.Object;
    }

    /// <summary>Changes which options are chosen.</summary>
    protected abstract void Choose(Button pressed);

    private void AddPage(IEnumerable<(string Title, string Description)> texts)
    {
        var page = _pages.AddColumn(Space.Tiny).FillAlong(Anchor.Top);
        foreach (var (title, description) in texts)
            _options.Add(AddOption(page, title, description));
    }

    private Button AddOption(Column page, string title, string description)
    {
        var option = page.AddTextCard(title, static () => { }, description);
        foreach (var text in option.Object.FindAllInChildren<Text>())
            text.IsLiteral = AreLiteral;
        option.Clicked.Add(() =>
        {
            Choose(option);
            ShowChoice();
        });
        option.AddIcon("", Metrics.IconLarge, Palette.Accent);
        return option;
    }

    private void ShowChoice()
    {
        foreach (var option in _options)
            option.Object.FindInChildren<Icon>(inactive: true)!.Name = option.IsChosen ? "check_circle" : "";
        ConfirmButton?.IsInteractable = _options.Exists(static option => option.IsChosen);
    }
}
