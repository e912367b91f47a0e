using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Text to read. It asks for the room that it needs on one line, and wraps where there is less.</summary>
public sealed class Text : Graphic
{
    /// <summary>Of the letters' size.</summary>
    private const float OutlineShare = 0.1f;

    private string _value = "";
    private bool _isLiteral;
    private bool _isGrowing;
    private TypeStyle _style = TypeStyle.Body;
    private float? _smallestSize;
    private SKColor? _colour;
    private SKColor? _outline;
    private Align _align;
    private Align _across;
    private Overflow _overflow;
    private int _maxLines = int.MaxValue;
    private RichText? _content;
    private LayoutCache? _layouts;

    /// <summary>May hold tags for colour, bold, underline, size, indent, links and line breaks.</summary>
    public string Value { get => _value; set => SetContent(ref _value, value); }

    /// <summary>No tag works: for what learners and models write.</summary>
    public bool IsLiteral { get => _isLiteral; set => SetContent(ref _isLiteral, value); }

    /// <summary>Word comes after word, and those that stand already stay on their line.</summary>
    public bool IsGrowing { get => _isGrowing; set => Set(ref _isGrowing, value); }

    public TypeStyle Style { get => _style; set => Set(ref _style, value); }

    /// <summary>The text may shrink down to this size to fit its box.</summary>
    public float? SmallestSize { get => _smallestSize; set => Set(ref _smallestSize, value); }

    /// <summary>Null takes the colour of the control that it lies on.</summary>
    public SKColor? Colour { get => _colour; set => Change(ref _colour, value); }

    /// <summary>Around the letters, so that they can be read on light and on dark. Null for none.</summary>
    public SKColor? Outline { get => _outline; set => Change(ref _outline, value); }

    /// <summary>Where lines stand that are shorter than the box.</summary>
    public Align Align { get => _align; set => Set(ref _align, value); }

    /// <summary>Where the text stands in a box that is higher.</summary>
    public Align Across { get => _across; set => Change(ref _across, value); }

    /// <summary>What happens to lines below the box.</summary>
    public Overflow Overflow { get => _overflow; set => Set(ref _overflow, value); }

    /// <summary>Counts where <see cref="Overflow"/> leaves lines out.</summary>
    public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }

    /// <summary>What is read, without tags.</summary>
    public string PlainValue => Content.Plain;

    public override float Reach => Outline is null ? 0 : OutlineShare * Style.Size;

    public override float ContentWidth => Layouts.Free.Size.Width;

    /// <summary>How many characters show, tags not counted.</summary>
    public int ShownLength => Layout.FittingLength;

    /// <summary>The size of the letters, after fitting.</summary>
    public float Size => Layout.Setting.Style.Size;

    public int LineCount => Layout.LineCount;

    private RichText Content => _content ??= IsLiteral ? RichText.Literal(Value) : RichText.Parse(Value);

    private TextLayout Layout => Layouts.At(Box.Size.X, Box.Size.Y);

    private LayoutCache Layouts
    {
        get
        {
            if (_layouts?.RightToLeft != Box.IsRightToLeft)
                _layouts = new LayoutCache(Content, MakeSetting(), SmallestSize ?? Style.Size);
            return _layouts;
        }
    }

    /// <summary>Lets the text of the first column go on in the others, each from where the one before ends.</summary>
    public static void Flow(IReadOnlyList<Text> columns)
    {
        for (int i = 1; i < columns.Count; i++)
        {
            var before = columns[i - 1];
            columns[i]._content = before.Content.From(before.ShownLength);
            columns[i].DropLayouts();
        }
    }

    public override float ContentHeight(float width) =>
        Content.Plain.Length == 0 ? 0 : Layouts.At(width, float.PositiveInfinity).Size.Height;

    /// <summary>The least width with no more lines than this one has, so that all are about equally long.</summary>
    public float NarrowestWidth(float width)
    {
        var widest = Layouts.At(width, float.PositiveInfinity);
        float tooLittle = widest.Size.Width / 2;
        for (float enough = widest.Size.Width; enough - tooLittle > 2;)
        {
            float middle = MathF.Round((tooLittle + enough) / 2);
            var layout = Layouts.At(middle, float.PositiveInfinity);
            if (layout.LineCount > widest.LineCount || layout.BreaksWords)
                tooLittle = middle;
            else
                (widest, enough) = (layout, middle);
        }
        return widest.Size.Width;
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        var layout = Layouts.At(bounds.Width, bounds.Height);
        var corner = new SKPoint(0, Across.Offset(bounds.Height - layout.Size.Height));
        if (Outline is { } outline)
            layout.PaintOutline(canvas, corner, outline, OutlineShare * layout.Setting.Style.Size);
        layout.Paint(canvas, corner, Control.InkOn(this, Colour));
    }

    /// <summary>The link under a point of the box.</summary>
    public string? LinkAt(Vector2 point)
    {
        float top = Across.Offset(Box.Size.Y - Layout.Size.Height);
        return Layout.LinkAt(new SKPoint(point.X, point.Y - top));
    }

    private TextSetting MakeSetting() => new(Style)
    {
        Align = Align,
        Overflow = Overflow,
        MaxLines = MaxLines,
        LeavesNoWordAlone = !IsGrowing,
        RightToLeft = Box.IsRightToLeft,
        GoesByLetters = IsLiteral,
    };

    private void SetContent<T>(ref T field, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
            _content = null;
        Set(ref field, value);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        DropLayouts();
    }

    private void DropLayouts()
    {
        _layouts = null;
        MarkResized();
    }
}
