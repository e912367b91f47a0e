/*
 * Paints the replay's progress as a track, marks and a knob, in this order, so that the knob
 * covers a mark it stands on. Positions are shares of the width, turned into pixels by PlaceOf
 * alone, which also mirrors them for right-to-left layouts. Setting Share or Marks reports the
 * change.
 */
using SkiaSharp;

namespace Mirevo.Dialogs.Replay;

/// <summary>A line that fills, with a knob where the replay is and marks where turns begin.</summary>
public sealed class ReplayTimeline : Graphic
{
    private const float Knob = 8;
    private const float MarkHeight = 14;
    private const float MarkWidth = 2;

    private float _share;

    /// <summary>How much has played, 0 to 1.</summary>
    public float Share { get => _share; set => Change(ref _share, Math.Clamp(value, 0, 1)); }

    /// <summary>Each from 0 to 1.</summary>
    public IReadOnlyList<float> Marks
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    } = [];

    public override float Reach => Knob + Surface.FocusReach / 2;

    public override float ContentHeight(float width) => Metrics.MinimumTarget;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        Track.Paint(canvas, bounds, Share, Palette.Accent, Box.IsRightToLeft);
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.TextSoft };
        foreach (float mark in Marks)
        {
            float left = PlaceOf(mark, bounds) - MarkWidth / 2;
            canvas.DrawRect(left, bounds.MidY - MarkHeight / 2, MarkWidth, MarkHeight, paint);
        }
        float knob = PlaceOf(Share, bounds);
        paint.Color = Palette.Ink;
        // The larger disc lies beneath the knob and leaves a ring around it.
        canvas.DrawCircle(knob, bounds.MidY, Reach, paint);
        paint.Color = Palette.Text;
        canvas.DrawCircle(knob, bounds.MidY, Knob, paint);
    }

    /// <summary>
    /// A share of 0.25 on a width of 200 lies at 50, or at 150 from right to left.
    /// </summary>
    private float PlaceOf(float share, SKRect bounds) => bounds.Width * (Box.IsRightToLeft ? 1 - share : share);
}
