/*
 * Shows the local time with three hands, and AnglesAt gives the angles for both ways of doing so.
 * Update stores the time once a second, asks for a repaint and turns whichever hand objects were
 * given. Paint draws the stored time, but only if there are no such objects.
 */
using SkiaSharp;

namespace Mirevo.UI.Meters;

/// <summary>
/// A clock with hands. It paints itself, or turns the hands of one that is there, which then have to point up at twelve.
/// </summary>
public sealed class AnalogueClock : Graphic
{
    private const int Hours = 12;

    private TimeSpan _time;

    public Transform? HourHand { get; init; }

    public Transform? MinuteHand { get; init; }

    public Transform? SecondHand { get; init; }

    public override float ContentWidth => 96;

    public override float ContentHeight(float width) => width;

    /// <summary>Degrees from twelve, with the sun.</summary>
    public static (float Hour, float Minute, float Second) AnglesAt(TimeSpan time)
    {
        // A tenth of a degree for each second, so the hand creeps on between minutes. At 15:30:20
        // it stands at 1820 * 0.1 = 182 degrees, the hour hand at 90 + 182 / 12, about 105.2, and
        // the second hand at 120.
        float minute = (time.Minutes * 60 + time.Seconds) * 0.1f;
        return (time.Hours % Hours * 30 + minute / Hours, minute, time.Seconds * 6);
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        // One hand object is enough to turn off all painting, the face included.
        if (HourHand is not null || MinuteHand is not null || SecondHand is not null)
            return;
        float radius = Math.Min(bounds.Width, bounds.Height) / 2;
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        canvas.Save();
        canvas.Translate(bounds.MidX, bounds.MidY);
        // From here on the radius is 100 units, so lengths and widths are hundredths of it at any
        // size.
        canvas.Scale(radius / 100);
        PaintFace(canvas, paint);
        var (hour, minute, second) = AnglesAt(_time);
        PaintHand(canvas, paint, hour, 50, 7, Palette.TextOnLight);
        PaintHand(canvas, paint, minute, 74, 5, Palette.TextOnLight);
        PaintHand(canvas, paint, second, 78, 2, ColorSwatch.CandyRed);
        // The hub takes the red that the second hand left in the paint.
        canvas.DrawCircle(0, 0, 4, paint);
        canvas.Restore();
    }

    protected override void Update()
    {
        var now = World.Clock.LocalNow.TimeOfDay;
        // Compares whole seconds, so frames within the same second cost nothing. In the first
        // second after midnight nothing turns at the start, which suits hands that already point
        // at twelve.
        if ((int)now.TotalSeconds == (int)_time.TotalSeconds)
            return;
        _time = now;
        MarkChanged();
        var (hour, minute, second) = AnglesAt(now);
        Turn(HourHand, hour);
        Turn(MinuteHand, minute);
        Turn(SecondHand, second);
    }

    /// <summary>
    /// Negated because the angles grow clockwise.
    /// </summary>
    private static void Turn(Transform? hand, float angle) => hand?.LocalEulerAngles = new Vector3(0, 0, -angle);

    private static void PaintFace(SKCanvas canvas, SKPaint paint)
    {
        paint.Color = Palette.Ink;
        canvas.DrawCircle(0, 0, 100, paint);
        paint.Color = ColorSwatch.White;
        canvas.DrawCircle(0, 0, 93, paint);
        for (int hour = 0; hour < Hours; hour++)
            PaintLine(canvas, paint, hour * 30, hour % 3 == 0 ? 72 : 78, 85, hour % 3 == 0 ? 5 : 3, Palette.TextOnLight);
    }

    /// <summary>
    /// The line starts 14 units behind the centre, so each hand has a short tail.
    /// </summary>
    private static void PaintHand(SKCanvas canvas, SKPaint paint, float angle, float length, float width, SKColor colour) =>
        PaintLine(canvas, paint, angle, -14, length, width, colour);

    private static void PaintLine(SKCanvas canvas, SKPaint paint, float angle, float from, float to, float width, SKColor colour)
    {
        (paint.Color, paint.StrokeWidth) = (colour, width);
        canvas.Save();
        canvas.RotateDegrees(angle);
        // Y grows downwards, so minus is up, towards twelve; the rotation before it brings the
        // line to its angle, and Restore keeps turns from adding up.
        canvas.DrawLine(0, -from, 0, -to, paint);
        canvas.Restore();
    }
}
