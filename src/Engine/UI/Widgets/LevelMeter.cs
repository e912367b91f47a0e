/*
 * Turns a level into a number of lit bars and paints as many bars as fit the width, the lit ones
 * first from where reading starts.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>How loud something is, in small bars.</summary>
public sealed class LevelMeter : Graphic
{
    private const float Bar = 8;
    private const float Gap = 3;

    private int _bars;

    /// <summary>0 to 1.</summary>
    public float Level
    {
        // Only a change that shows is painted.
        set => Change(ref _bars, (int)MathF.Round(Math.Clamp(value, 0, 1) * CountIn(Box.Size.X)));
    }

    public override float ContentHeight(float width) => 12;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        int count = CountIn(bounds.Width);
        // Width left over goes into the gaps: 112 holds 10 bars, with a step of 11.5 instead of
        // 11.
        float step = (bounds.Width + Gap) / count;
        for (int i = 0; i < count; i++)
        {
            float left = Box.IsRightToLeft ? bounds.Right - i * step - Bar : i * step;
            paint.Color = i < _bars ? Palette.Accent : Palette.Track;
            canvas.DrawRoundRect(left, 0, Bar, bounds.Height, 1.5f, 1.5f, paint);
        }
    }

    /// <summary>
    /// The last bar needs no gap, so one is added to the width: 107 gives 110 / 11 = 10 bars. The
    /// minimum of 1 keeps the step from dividing by zero.
    /// </summary>
    private static int CountIn(float width) => Math.Max(1, (int)((width + Gap) / (Bar + Gap)));
}
