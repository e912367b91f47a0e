/*
 * Keeps a list of options and the number of the chosen one, whose text it shows in a field. A
 * press opens a DropdownMenu, which writes the pick back through Chosen; that setter raises
 * Changed if the number differs, while SetQuietly and Options raise nothing. Build makes the text
 * that these setters write to, so it has to run before them.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>One of several options, which show in a menu when it is pressed.</summary>
public sealed class Dropdown : Control
{
    private Text _text = null!;
    private IReadOnlyList<string> _options = [];
    private int _chosen;
    private DropdownMenu? _menu;

    /// <summary>With the number of the option that was chosen, from 0.</summary>
    public Signal<int> Changed { get; } = new();

    public IReadOnlyList<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            // The number is kept, not clamped: with 5 chosen and only 3 new options, the text goes
            // empty and Chosen stays 5.
            SetQuietly(_chosen);
        }
    }

    public int Chosen
    {
        get => _chosen;
        set
        {
            if (_chosen == value)
                return;
            SetQuietly(value);
            Changed.Raise(value);
        }
    }

    public override SKColor Ink => ControlStyle.Field[State].Ink;

    /// <summary>Changes it without telling anybody.</summary>
    public void SetQuietly(int chosen)
    {
        _chosen = chosen;
        _text.Value = chosen >= 0 && chosen < Options.Count ? Options[chosen] : "";
    }

    public override void Paint(SKCanvas canvas, SKRect bounds) =>
        Paint(canvas, bounds, ControlStyle.Field[State].Surface);

    protected override void Build()
    {
        var row = Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Metrics.FieldPadding, 0), Space.Tiny);
        Box.Height = Metrics.Field;
        _text = this.AddText("");
        _text.IsLiteral = true;
        (_text.MaxLines, _text.Overflow) = (1, Typography.Overflow.Ellipsis);
        this.AddSpace();
        this.AddIcon("expand_more", colour: Palette.TextSoft);
    }

    protected override void Act()
    {
        if (Options.Count > 0)
            _menu = DropdownMenu.Open(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The menu is a child of the canvas, not of this object, so it has to be closed from here.
        // It may be gone already.
        if (_menu.Exists())
            _menu.Object.Destroy();
    }
}
