/*
 * Gives the toggle base a drawn size of 22 by 22 and a style that follows IsOn.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A toggle in a list or form, ticked or not.</summary>
public sealed class CheckBox : Toggle
{
    public override float ContentWidth => Metrics.MinimumTarget;

    protected override ControlStyle Style => IsOn ? ControlStyle.CheckBoxOn : ControlStyle.CheckBox;

    protected override Vector2 DrawnSize => new(22, 22);

    protected override void PaintMark(SKCanvas canvas, SKRect drawn)
    {
        // The negative inflation insets the icon by 2 on each side; when off, no mark is painted.
        if (IsOn)
            Icons.Paint(canvas, "check", SKRect.Inflate(drawn, -2, -2), Ink);
    }
}
