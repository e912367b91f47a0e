using SkiaSharp;

namespace Mirevo.UI.Lists;

/// <summary>Rows of texts to press, below the names of their columns.</summary>
public sealed class SimpleTableUI : BoxComponent
{
    private const float HeaderHeight = 28;
    private const float SidePadding = 10;
    private const float Point = 10;

    private Row _header = null!;
    private Column _rows = null!;

    /// <summary>Reference pixels. The last column takes what is left.</summary>
    public IReadOnlyList<float> ColumnWidths { get; set; } = [];

    /// <summary>The names of the columns, for tables that are written in files.</summary>
    public IReadOnlyList<string> Header { set => SetHeader(value); }

    /// <summary>The rows of such a table.</summary>
    public IReadOnlyList<TableRow> Rows
    {
        set
        {
            DestroyRows();
            foreach (var row in value)
                AddRow(row.ID, row.Values, _ => row.Action?.Invoke(), row.PointColor);
        }
    }

    public void SetHeader(params IReadOnlyList<string> names) =>
        FillRow(_header, names, TypeStyle.Small, Palette.TextSoft);

    /// <param name="rowPointColor">Of a dot at the end of the row.</param>
    /// <returns>The row, for cells that are more than a text.</returns>
    public Row AddRow(string id, IReadOnlyList<string> rowValues, Action<string> rowAction, SKColor? rowPointColor = null)
    {
        _rows.AddDivider();
        var button = _rows.AddButton(ControlStyle.TableRow, () => rowAction(id)).Sized(height: Metrics.Row);
        var row = button.Object.Add<Row>();
        row.Padding = new Edges(SidePadding, 0);
        FillRow(row, rowValues, TypeStyle.Body);
        if (rowPointColor is { } colour)
            row.AddChild<Background>("Point").Sized(Point, Point).Surface = new Surface(colour, Radius.Pill);
        return row;
    }

    public void DestroyRows() => Scenegraph.DestroyChildren(_rows.Object);

    protected override void Build()
    {
        Object.Add<Column>();
        _header = this.AddRow().Sized(height: HeaderHeight);
        _header.Padding = new Edges(SidePadding, 0);
        _rows = this.AddColumn();
    }

    /// <param name="Action">What a press on it does.</param>
    public sealed record TableRow(string ID, IReadOnlyList<string> Values, Action? Action = null, SKColor? PointColor = null);

    private void FillRow(Row row, IReadOnlyList<string> texts, TypeStyle style, SKColor? colour = null)
    {
        for (int i = 0; i < texts.Count; i++)
        {
            var cell = row.AddText(texts[i], style, colour);
            if (i < ColumnWidths.Count)
                cell.Sized(ColumnWidths[i]);
            else
                cell.Grow();
        }
    }
}
