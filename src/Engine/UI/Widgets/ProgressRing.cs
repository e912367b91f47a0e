/*
 * Paints a full ring as the ground and, while the share lies between 0 and 1, an accent arc on top
 * of it.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>How much is done, as a ring that fills clockwise and turns green when it is full.</summary>
public sealed class ProgressRing : Graphic
{
    private const float WidestLine = 5;

    private float _share;

    /// <summary>0 to 1.</summary>
    public float Share { get => _share; set => Change(ref _share, Math.Clamp(value, 0, 1)); }

    public override float ContentWidth => 28;

    public override float ContentHeight(float width) => width;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        // A box 28 wide gets a line of 4; from 35 on it stays at 5.
        float line = Math.Min(bounds.Width / 7, WidestLine);
        using var paint = new SKPaint
        {
            Color = Share >= 1 ? Palette.Positive : Palette.Track,
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = line,
            StrokeCap = SKStrokeCap.Round,
        };
        // A stroke lies half on either side of its path, so the path moves in by half a line to
        // stay within the bounds.
        var ring = SKRect.Inflate(bounds, -line / 2, -line / 2);
        canvas.DrawOval(ring, paint);
        paint.Color = Palette.Accent;
        if (Share is > 0 and < 1)
            canvas.DrawArc(ring, -90, 360 * Share, useCenter: false, paint);
    }
}
