using Mirevo.Controls;
using SkiaSharp;

namespace Mirevo.UI.Lists;

/// <summary>Entries to press, in one grid or in two columns with titles of their own.</summary>
public sealed class TableUI : BoxComponent
{
    private const int GridColumns = 3;

    private readonly List<SceneObject> _items = [];
    private Text _title = null!;
    private Text _description = null!;
    private Grid _grid = null!;
    private Grid _columns = null!;

    /// <summary>Further entries do not show.</summary>
    public int MaxGridItems { get; set; } = 15;

    /// <summary>The same for each column.</summary>
    public int MaxColumnItems { get; set; } = 5;

    public void InitialiseGrid(string title, string description, IEnumerable<TableClass> items)
    {
        Begin(title, description, isGrid: true);
        foreach (var item in items.Take(MaxGridItems))
            AddItem(_grid, item);
    }

    public void InitialiseColumns(string title, string description, IEnumerable<TableClass> items)
    {
        Begin(title, description, isGrid: false);
        foreach (var column in items.GroupBy(static item => item.ColumnNumber))
        {
            var holder = _columns.Object.Children[column.Key].Get<Column>();
            foreach (var item in column.Take(MaxColumnItems))
                AddItem(holder, item);
        }
    }

    public void ChangeColumnTitles(string left, string right)
    {
        _columns.Object.Children[0].FindInChildren<Text>(inactive: true)!.Value = left;
        _columns.Object.Children[1].FindInChildren<Text>(inactive: true)!.Value = right;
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
        _grid = this.AddGrid(GridColumns, Space.Tiny);
        _columns = this.AddGrid(columns: 2, Space.Normal);
        for (int i = 0; i < 2; i++)
            _columns.AddColumn(Space.Tiny).AddText("", TypeStyle.Heading);
    }

    private void Begin(string title, string description, bool isGrid)
    {
        RemoveAllItems();
        (_title.Value, _description.Value) = (title, description);
        (_grid.Object.ActiveSelf, _columns.Object.ActiveSelf) = (isGrid, !isGrid);
    }

    private void AddItem(LayoutGroup holder, TableClass item)
    {
        var card = holder.AddButton(ControlStyle.Card, item.ButtonEvent);
        var row = card.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Small, Space.Tiny), Space.Tiny);
        card.AddIcon(item.Icon, colour: item.IconColour);
        var texts = card.AddColumn().Grow();
        texts.AddText(item.Title);
        if (item.SubTitle.Length > 0)
            texts.AddText(item.SubTitle, TypeStyle.Small, Palette.TextSoft);
        _items.Add(card.Object);
        card.Object.GetOrAdd<MVButton>().VoiceTrigger = $"{_items.Count}";
    }

    /// <summary>One entry.</summary>
    /// <param name="ColumnNumber">0 for the left column, 1 for the right one.</param>
    public sealed record TableClass(
        string Title, string Icon, SKColor IconColour, Action ButtonEvent, string SubTitle = "", int ColumnNumber = 0);
}
