/*
 * Paints a gauge in layers: the whole track, the accent up to the value, then the needle. Ring and
 * needle are worked out from the width alone, which ContentHeight matches with half the width and
 * room for the line.
 */
using SkiaSharp;

namespace Mirevo.UI.Meters;

/// <summary>Half a ring with a needle. What lies outside its ends shows at the end.</summary>
public sealed class Dial : Graphic
{
    private const float Line = 10;
    private const float NeedleLine = 4;
    private const float HalfTurn = 180;

    /// <summary>
    /// Kept as it was set, even outside 0 to 1, so readers get it back unchanged; Paint clamps its
    /// own copy.
    /// </summary>
    private float _value;

    /// <summary>0 at the start, 1 at the end.</summary>
    public float Value { get => _value; set => Change(ref _value, value); }

    public override float ContentWidth => 160;

    public override float ContentHeight(float width) => width / 2 + Line;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        float share = Math.Clamp(Value, 0, 1);
        // Half a line less, so the stroke stays within the width: 75 at a width of 160.
        float radius = bounds.Width / 2 - Line / 2;
        var centre = new SKPoint(bounds.MidX, bounds.Width / 2);
        var ring = SKRect.Create(centre.X - radius, centre.Y - radius, 2 * radius, 2 * radius);
        using var paint = new SKPaint
        {
            Color = Palette.Track,
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = Line,
            StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawArc(ring, HalfTurn, HalfTurn, useCenter: false, paint);
        paint.Color = Palette.Accent;
        if (share > 0)
            canvas.DrawArc(ring, HalfTurn, HalfTurn * share, useCenter: false, paint);
        (paint.Color, paint.StrokeWidth) = (Palette.Text, NeedleLine);
        // Runs from left over the top to right: 0 gives pi, 0.5 gives 1.5 pi, which is straight up
        // as y grows downwards.
        float angle = MathF.PI * (1 + share);
        var tip = new SKPoint(MathF.Cos(angle), MathF.Sin(angle));
        canvas.DrawLine(centre + Scale(tip, radius * 0.55f), centre + Scale(tip, radius - Line), paint);
    }

    private static SKPoint Scale(SKPoint point, float length) => new(point.X * length, point.Y * length);
}
