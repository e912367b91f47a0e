/*
 * Shows one part of a code and keeps no typing logic of its own: the caller hands the whole value
 * to Show, which rewrites each cell. AddCells has to come first, because Show fills just the cells
 * that exist.
 */
namespace Mirevo.UI;

/// <summary>A part of a code, each character in a cell of its own.</summary>
public sealed class CodeField : BoxComponent
{
    private const float CellWidth = 33;
    private const float CellHeight = 43;

    private readonly List<Text> _cells = [];
    private Background _caret = null!;

    public string Value { get; private set; } = "";

    /// <summary>Makes room for so many characters.</summary>
    internal void AddCells(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var cell = this.AddChild<Background>("Cell").Sized(CellWidth, CellHeight);
            var text = cell.AddText("", TypeStyle.Title with { Size = 18 }).Fill();
            (text.Align, text.Across) = (Align.Centre, Align.Centre);
            _cells.Add(text);
        }
    }

    /// <param name="isNext">What is typed now goes here.</param>
    internal void Show(string value, bool isNext)
    {
        Value = value;
        for (int i = 0; i < _cells.Count; i++)
        {
            // The caret belongs in the first empty cell: with "12" in a field of four, that is
            // index 2.
            bool hasCaret = isNext && i == value.Length;
            _cells[i].Value = i < value.Length ? value[i..(i + 1)] : "";
            var cell = _cells[i].Object.Parent!;
            cell.Get<Background>().Surface = hasCaret ? ControlStyle.FieldFocused : ControlStyle.Field.Normal.Surface;
            if (hasCaret)
                _caret.Object.SetParent(cell, keepWorld: false);
        }
        // A full field has no cell for the caret, so it is hidden and stays attached where it last
        // was.
        _caret.Object.ActiveSelf = isNext && value.Length < _cells.Count;
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Hair;
        _caret = this.AddChild<Background>("Caret").Sized(2, 20).Pin(Anchor.Centre);
        _caret.Surface = new Surface(Palette.Accent, 0);
        _caret.Object.ActiveSelf = false;
    }
}
