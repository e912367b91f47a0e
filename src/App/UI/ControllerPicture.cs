/*
 * Draws a controller out of thick strokes and animates its trigger. Update starts a pull whenever
 * the next reminder is due, the tweens change _pull, and Paint turns the trigger by that share.
 * The unscaled clock drives both, so the reminders go on while the scaled time stands still.
 */
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.UI;

/// <summary>A controller from the side. From time to time its trigger is pulled, to show where that is.</summary>
public sealed class ControllerPicture(ControllerType type) : Graphic
{
    private const float Size = 140;
    private const float Height = 124;
    private const float ReminderInterval = 3;
    private const float PullTime = 0.25f;

    private float _pull;
    private double _nextReminder;

    public override float ContentWidth => Size;

    public override float ContentHeight(float width) => Height;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
        using var _ = new SKAutoCanvasRestore(canvas);
        // The coordinates below are for a square of 140, centred here; as the height is just 124,
        // it moves up by 8.
        canvas.Translate((bounds.Width - Size) / 2, (Height - Size) / 2);
        canvas.RotateDegrees(-12, Size / 2, Size / 2);
        if (type == ControllerType.Pico_4)
            Draw(SKRect.Create(52, 28, 62, 92), from: -100, sweep: 190, width: 8, Palette.Track); // Over the back of the hand.
        else
            Draw(SKRect.Create(26, 8, 84, 62), from: 0, sweep: 360, width: 8, Palette.Track); // Around the buttons.
        Line(new SKPoint(70, 66), new SKPoint(78, 118), 26, Palette.TextSoft);
        Line(new SKPoint(54, 50), new SKPoint(80, 50), 32, Palette.TextSoft);
        Line(new SKPoint(60, 33), new SKPoint(60, 27), 8, Palette.Text);
        Line(new SKPoint(78, 33), new SKPoint(78, 32), 7, Palette.Text);
        // This turns only what is drawn afterwards, so the trigger has to come last. Half a pull
        // gives 8 degrees and swings its lower end towards the grip.
        canvas.RotateDegrees(-16 * _pull, 44, 62);
        Line(new SKPoint(42, 66), new SKPoint(48, 86), 13, Palette.Accent);

        void Draw(SKRect area, float from, float sweep, float width, SKColor colour)
        {
            (paint.StrokeWidth, paint.Color) = (width, colour);
            canvas.DrawArc(area, from, sweep, useCenter: false, paint);
        }

        void Line(SKPoint from, SKPoint to, float width, SKColor colour)
        {
            (paint.StrokeWidth, paint.Color) = (width, colour);
            canvas.DrawLine(from, to, paint);
        }
    }

    protected override void OnStart() => _nextReminder = World.Clock.UnscaledTime + ReminderInterval;

    protected override void Update()
    {
        if (World.Clock.UnscaledTime < _nextReminder)
            return;
        // Counting from the time that was due, not from now, keeps late frames from shifting the
        // rhythm.
        _nextReminder += ReminderInterval;
        // The way back starts when the pull has ended, so both take half a second of every three.
        Pull(0, 1).Then(() => Pull(1, 0));
    }

    private Tween<float> Pull(float from, float to) =>
        Tween.Float(from, to, PullTime, pull => Change(ref _pull, pull)).Unscaled().For(this);
}
