/*
 * Shows a titled list of pressable entries, either in one grid or in two columns under headings.
 * Build makes both layouts once; each Initialise call goes through Begin, which clears the old
 * entries and shows just the layout it needs, then fills that layout with AddItem and ends with
 * Fit. The entries in _items belong to this table, and their count also gives each one its spoken
 * number.
 */
using Mirevo.Controls;
using SkiaSharp;

namespace Mirevo.UI.Lists;

/// <summary>Entries to press, in one grid or in two columns with titles of their own. What is too much scrolls.</summary>
public sealed class TableUI : BoxComponent
{
    /// <summary>
    /// Five rows of one line and the four gaps between them; Fit lets the view grow no higher.
    /// </summary>
    private const float MostHeight = 5 * RowHeight + 4 * Space.Tiny;
    private const float RowHeight = 48;

    private readonly List<SceneObject> _items = [];
    private Text _title = null!;
    private Text _description = null!;
    private Grid _titles = null!;
    private ScrollView _view = null!;
    private Grid _grid = null!;
    private Grid _columns = null!;

    /// <summary>Further entries do not show.</summary>
    public int MaxGridItems { get; set; } = 15;

    /// <summary>The same for each column.</summary>
    public int MaxColumnItems { get; set; } = 5;

    public int GridColumns { get; set; } = 3;

    public void InitialiseGrid(string title, string description, IEnumerable<TableClass> items)
    {
        Begin(title, description, isGrid: true);
        // Set on each call, so a change to GridColumns after Build counts from the next filling.
        _grid.Columns = GridColumns;
        foreach (var item in items.Take(MaxGridItems))
            AddItem(_grid, item);
        Fit();
    }

    public void InitialiseColumns(string title, string description, IEnumerable<TableClass> items)
    {
        Begin(title, description, isGrid: false);
        foreach (var column in items.GroupBy(static item => item.ColumnNumber))
        {
            // The column number is used as a child index, and Build makes two children, so just 0
            // and 1 have a holder.
            var holder = _columns.Object.Children[column.Key].Get<Column>();
            foreach (var item in column.Take(MaxColumnItems))
                AddItem(holder, item);
        }
        // Makes neighbours equally high, so that a subtitle on one side doesn't shift the rows
        // below. Zip ends with the shorter column: with 5 entries left and 3 right, the last two
        // keep their own height.
        foreach (var (left, right) in _columns.Object.Children[0].Children.Zip(_columns.Object.Children[1].Children))
        {
            float height = Math.Max(left.Box().Size.Y, right.Box().Size.Y);
            (left.Box().Height, right.Box().Height) = (height, height);
        }
        Fit();
    }

    public void ChangeColumnTitles(string left, string right)
    {
        _titles.Object.Children[0].Get<Text>().Value = left;
        _titles.Object.Children[1].Get<Text>().Value = right;
    }

    public void RemoveAllItems()
    {
        foreach (var item in _items)
            item.DestroyNow();
        _items.Clear();
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        var top = this.AddColumn(Space.Tiny);
        _title = top.AddText("", TypeStyle.Title);
        _description = top.AddText("", colour: Palette.TextSoft);
        var entries = this.AddColumn(Space.Tiny);
        _titles = entries.AddGrid(columns: 2, Space.Normal);
        _titles.AddText("", TypeStyle.Heading);
        _titles.AddText("", TypeStyle.Heading);
        _view = entries.AddChild<ScrollView>();
        _grid = _view.Content.AddGrid(GridColumns, Space.Tiny);
        _columns = _view.Content.AddGrid(columns: 2, Space.Normal);
        _columns.AddColumn(Space.Tiny);
        _columns.AddColumn(Space.Tiny);
    }

    private void Begin(string title, string description, bool isGrid)
    {
        // Comes first, because old entries left in a holder would be paired and measured along
        // with the new ones.
        RemoveAllItems();
        (_title.Value, _description.Value) = (title, description);
        _grid.Object.ActiveSelf = isGrid;
        (_titles.Object.ActiveSelf, _columns.Object.ActiveSelf) = (!isGrid, !isGrid);
    }

    /// <summary>
    /// Has to run after the entries are in and their heights are set, since it measures the
    /// content.
    /// </summary>
    private void Fit()
    {
        _view.Offset = 0;
        _view.Box.Height = Math.Min(_view.Content.Box.Size.Y, MostHeight);
    }

    private void AddItem(LayoutGroup holder, TableClass item)
    {
        var card = holder.AddButton(ControlStyle.Card, item.ButtonEvent);
        // The padding fills a single line of body text up to RowHeight; a subtitle makes the card
        // higher.
        var row = card.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Normal, (RowHeight - TypeStyle.Body.Line) / 2), Space.Small);
        card.AddIcon(item.Icon, colour: item.IconColour);
        var texts = card.AddColumn().Grow();
        texts.AddText(item.Title);
        if (item.SubTitle.Length > 0)
            texts.AddText(item.SubTitle, TypeStyle.Small, Palette.TextSoft);
        if (item.Sign.Length > 0)
            card.AddIcon(item.Sign, colour: Palette.TextSoft);
        _items.Add(card.Object);
        // Counted after the entry is added, so the first is "1". Columns are numbered one after
        // the other: three entries left and two right give 1 to 3 and 4 to 5, if a left one comes
        // first.
        card.Object.GetOrAdd<MVButton>().VoiceTrigger = $"{_items.Count}";
    }

    /// <summary>One entry.</summary>
    /// <param name="ColumnNumber">0 for the left column, 1 for the right one.</param>
    public sealed record TableClass(
        string Title, string Icon, SKColor IconColour, Action ButtonEvent, string SubTitle = "", int ColumnNumber = 0)
    {
        /// <summary>An icon at the end that tells what a press does.</summary>
        public string Sign { get; init; } = "";
    }
}
