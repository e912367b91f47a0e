/*
 * Holds the latest array of values and paints it whenever Paint is called, as bars or as a line.
 * TextureWidth is a number of places and not of pixels: it divides the width of the bounds, so
 * fewer values than places leave the right side empty.
 */
using SkiaSharp;

namespace Mirevo.Analysis.Visualisers;

/// <summary>Draws values between 0 and 1 as a line, with a gap where they are 0, or as bars.</summary>
public sealed class ValuesToTexture : Graphic
{
    private const float LineWidth = 2;

    private float[] _values = [];

    public int TextureWidth { get; set; } = 128;

    public bool HasBars { get; set; }

    /// <summary>The values grow from the middle to both sides.</summary>
    public bool Mirrored { get; set; }

    public SKColor Colour { get; set; } = Palette.Accent;

    public int GraphSize => TextureWidth;

    /// <summary>What shows now.</summary>
    public IReadOnlyList<float> Values => _values;

    /// <param name="values">Kept, not copied. More than there is room for are refused.</param>
    public void SetValues(float[] values)
    {
        // The values from before stay on show when an array is refused.
        if (values.Length > TextureWidth)
        {
            MVLogger.Error("Visualisers", $"Set values length {values.Length} > {TextureWidth}");
            return;
        }
        _values = values;
        MarkChanged();
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { Color = Colour, IsAntialias = !HasBars };
        if (HasBars)
            PaintBars(canvas, bounds, paint);
        else
            PaintLine(canvas, bounds, paint);
    }

    private void PaintBars(SKCanvas canvas, SKRect bounds, SKPaint paint)
    {
        float step = bounds.Width / TextureWidth;
        for (int i = 0; i < _values.Length; i++)
        {
            // At least one unit high, so that bars at 0 still show as a base line.
            float height = Math.Max(1, _values[i] * bounds.Height);
            float top = Mirrored ? (bounds.Height - height) / 2 : bounds.Height - height;
            canvas.DrawRect(i * step, top, step * 0.6f, height, paint);
        }
    }

    private void PaintLine(SKCanvas canvas, SKRect bounds, SKPaint paint)
    {
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, LineWidth, SKStrokeCap.Round);
        // Leaves half a line width free at both edges, so the stroke isn't cut off. With a height
        // of 102, value 1 lies at 1 and value 0 at 101; mirrored, room is 50 and the middle 51.
        float room = (bounds.Height - LineWidth) * (Mirrored ? 0.5f : 1);
        float bottom = LineWidth / 2 + room;
        // The first and last points lie on the edges, so 128 points have 127 steps between them.
        // The minimum of 1 avoids a division by zero for a single point.
        float step = bounds.Width / Math.Max(1, TextureWidth - 1);
        for (int i = 1; i < _values.Length; i++)
        {
            // A segment needs a value above 0 at both ends, so a lone value between two zeros
            // draws nothing.
            if (_values[i - 1] <= 0 || _values[i] <= 0)
                continue;
            var (from, to) = (_values[i - 1] * room, _values[i] * room);
            canvas.DrawLine((i - 1) * step, bottom - from, i * step, bottom - to, paint);
            if (Mirrored)
                canvas.DrawLine((i - 1) * step, bottom + from, i * step, bottom + to, paint);
        }
    }
}
