/*
 * Draws a toggle as a track with a round knob, larger when on, whose side tells the state.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A toggle for something that takes effect at once.</summary>
public sealed class Switch : Toggle
{
    public override float ContentWidth => DrawnSize.X;

    protected override ControlStyle Style => IsOn ? ControlStyle.ToggleOn : ControlStyle.Toggle;

    protected override Vector2 DrawnSize => new(44, 24);

    protected override void PaintMark(SKCanvas canvas, SKRect drawn)
    {
        using var paint = new SKPaint { Color = Ink, IsAntialias = true };
        float inwards = drawn.Height / 2;
        // On lies at the end of the reading direction: right for left to right, left for right to
        // left.
        bool isRight = IsOn != Box.IsRightToLeft;
        canvas.DrawCircle(isRight ? drawn.Right - inwards : drawn.Left + inwards, drawn.MidY, IsOn ? 9 : 7, paint);
    }
}
