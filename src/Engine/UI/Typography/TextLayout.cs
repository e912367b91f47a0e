using SkiaSharp;

namespace Mirevo.Engine.UI.Typography;

/// <summary>
/// A text laid out once, to be measured, painted and pointed at as often as needed. Points count from its upper left
/// corner, indices are those of <see cref="RichText.Plain"/>.
/// </summary>
public sealed class TextLayout
{
    private readonly List<TextRow> _rows;

    public TextLayout(RichText text, TextSetting setting)
    {
        Text = text;
        Setting = setting;
        _rows = new Typesetter(text, setting).Set();
        // Whole pixels, so that rounding in a layout never makes the text wrap.
        Size = new SKSize(MathF.Ceiling(_rows.Max(static row => row.Extent)), _rows[^1].Bottom);
        Widen(float.IsFinite(setting.Width) ? setting.Width : Size.Width);
    }

    public RichText Text { get; }

    public TextSetting Setting { get; }

    public SKSize Size { get; }

    public int LineCount => _rows.Count;

    /// <summary>How much of the text shows. What follows goes into the next column.</summary>
    public int FittingLength => _rows[^1].End;

    /// <summary>A word is longer than a line, and goes on in the next one.</summary>
    internal bool BreaksWords => _rows.Exists(
        row => row.End > 0 && row.End < Text.Plain.Length && IsAlphabetic(row.End - 1) && IsAlphabetic(row.End));

    internal bool ReadsFromRightAt(int index) => RowOf(index).ReadsFromRight;

    /// <summary>Aligns the lines in a box of another width, which has room for them.</summary>
    internal void Widen(float width)
    {
        foreach (var row in _rows)
            row.Align(Setting.Align, width);
    }

    /// <param name="colour">Of all that has no colour of its own.</param>
    public void Paint(SKCanvas canvas, SKPoint corner, SKColor colour)
    {
        using var paint = new SKPaint { IsAntialias = true };
        Paint(canvas, corner, paint, run => run.Style.Colour ?? colour);
    }

    /// <summary>The same letters, thicker all around and in one colour.</summary>
    public void PaintOutline(SKCanvas canvas, SKPoint corner, SKColor colour, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 2 * width,
            StrokeJoin = SKStrokeJoin.Round,
        };
        Paint(canvas, corner, paint, _ => colour);
    }

    private void Paint(SKCanvas canvas, SKPoint corner, SKPaint paint, Func<GlyphRun, SKColor> colourOf)
    {
        canvas.Save();
        canvas.Translate(corner);
        var visible = canvas.LocalClipBounds;
        foreach (var row in _rows)
        {
            if (row.Bottom < visible.Top || row.Top > visible.Bottom)
                continue;
            foreach (var run in row.Runs)
            {
                paint.Color = colourOf(run);
                run.Paint(canvas, row.Baseline, paint);
            }
        }
        canvas.Restore();
    }

    /// <summary>The line, without width, on which a caret before the character stands.</summary>
    public SKRect CaretAt(int index)
    {
        var row = RowOf(index);
        float x = row.XOf(index);
        return new SKRect(x, row.Top, x, row.Bottom);
    }

    /// <summary>The place for the caret that is nearest to a point.</summary>
    public int IndexAt(SKPoint point)
    {
        var row = RowAt(point.Y);
        return row.IndexAt(point.X, isLast: row == _rows[^1]);
    }

    public string? LinkAt(SKPoint point) =>
        RowAt(point.Y).Runs.Find(run => point.X >= run.Left && point.X < run.Right)?.Style.Link;

    /// <summary>What lies behind the characters from one index to another.</summary>
    public IEnumerable<SKRect> AreasOf(int start, int end)
    {
        foreach (var row in _rows)
        {
            foreach (var run in row.Runs)
            {
                if (run.End <= start || run.Start >= end || run.Hangs)
                    continue;
                float from = run.XOf(Math.Max(start, run.Start));
                float to = run.XOf(Math.Min(end, run.End));
                yield return new SKRect(Math.Min(from, to), row.Top, Math.Max(from, to), row.Bottom);
            }
        }
    }

    /// <summary>Chinese may break anywhere.</summary>
    private bool IsAlphabetic(int index) => char.IsLetter(Text.Plain[index]) && Text.Plain[index] < '\u2E80';

    private TextRow RowOf(int index) => _rows.Find(row => index < row.End) ?? _rows[^1];

    private TextRow RowAt(float y) => _rows.Find(row => y < row.Bottom) ?? _rows[^1];
}
