/*
 * Paints a solid point over a larger, fainter disc with the same centre.
 */
using SkiaSharp;

namespace Mirevo.UI.Recording;

/// <summary>The red point that says that the microphone records.</summary>
public sealed class LiveSign : Graphic
{
    private const float Halo = 0.35f;

    public override float ContentWidth => Metrics.IconSmall;

    /// <summary>
    /// As high as wide, so a radius taken from the height fits both ways.
    /// </summary>
    public override float ContentHeight(float width) => width;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        // Bounds 20 high give a halo of radius 10 and a point of 6.
        float radius = bounds.Height / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.Live.Fade(Halo) };
        canvas.DrawCircle(bounds.MidX, bounds.MidY, radius, paint);
        paint.Color = Palette.Live;
        canvas.DrawCircle(bounds.MidX, bounds.MidY, radius * 0.6f, paint);
    }
}
