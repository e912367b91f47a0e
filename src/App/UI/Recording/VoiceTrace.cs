/*
 * Draws recent voice levels as vertical bars, followed by a fixed run of dots. Add writes into a
 * ring of levels, and Paint reads that ring from its oldest entry, so the bars seem to move along
 * as new ones arrive.
 */
using SkiaSharp;

namespace Mirevo.UI.Recording;

/// <summary>The learner's voice as a line of bars, the newest last.</summary>
public sealed class VoiceTrace : Graphic
{
    private const int Bars = 48;

    /// <summary>Dots for what is still to be said.</summary>
    private const int Dots = 18;

    private const float Thickness = 2;

    private readonly float[] _levels = new float[Bars];
    /// <summary>
    /// The slot that Add overwrites next, which is also the oldest level. After 50 calls it is 2:
    /// Paint starts at slot 2 and ends at slot 1, the newest.
    /// </summary>
    private int _next;

    public override float ContentWidth => 2 * Thickness * (Bars + Dots);

    public override float ContentHeight(float width) => 28;

    /// <param name="level">0 to 1.</param>
    public void Add(float level)
    {
        _levels[_next] = level;
        _next = (_next + 1) % Bars;
        MarkChanged();
    }

    /// <summary>
    /// The write position may stay where it is, since all slots are equal once they are zero.
    /// </summary>
    public void Clear()
    {
        Array.Clear(_levels);
        MarkChanged();
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        const float Step = 2 * Thickness;
        for (int i = 0; i < Bars + Dots; i++)
        {
            float level = i < Bars ? _levels[(_next + i) % Bars] : 0;
            // Silence still gives a dot as high as it is wide; at a height of 28, a level of 0.5
            // gives a bar of 14.
            float height = Math.Max(Thickness, level * bounds.Height);
            float left = Box.IsRightToLeft ? bounds.Right - i * Step - Thickness : i * Step;
            paint.Color = level > 0 ? Palette.Accent : Palette.Track;
            canvas.DrawRoundRect(left, (bounds.Height - height) / 2, Thickness, height, Thickness / 2, Thickness / 2, paint);
        }
    }
}
