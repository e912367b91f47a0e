using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>The line that fills from where reading starts, under sliders and in progress bars.</summary>
public static class Track
{
    /// <summary>Paints it in the middle of the bounds.</summary>
    /// <param name="share">How much is filled, 0 to 1.</param>
    public static void Paint(SKCanvas canvas, SKRect bounds, float share, SKColor fill, bool rightToLeft, float thickness = Metrics.Track)
    {
        using var paint = new SKPaint { Color = Palette.Track, IsAntialias = true };
        float top = bounds.MidY - thickness / 2;
        PaintLine(bounds.Left, bounds.Width);
        paint.Color = fill;
        float filled = bounds.Width * share;
        if (filled > 0)
            PaintLine(rightToLeft ? bounds.Right - filled : bounds.Left, filled);

        void PaintLine(float left, float width) =>
            canvas.DrawRoundRect(left, top, width, thickness, thickness / 2, thickness / 2, paint);
    }
}
