/*
 * Takes both its size and its drawing from GradeBars, so the two agree.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>The bars of a grade; its word stands beside them.</summary>
public sealed class GradeMark : Graphic
{
    private Grade _grade;

    public Grade Grade { get => _grade; set => Change(ref _grade, value); }

    public override float ContentWidth => GradeBars.Width;

    public override float ContentHeight(float width) => GradeBars.Height;

    /// <summary>
    /// The bars start at the origin, not at a place worked out from the bounds, so a larger box
    /// does not centre them.
    /// </summary>
    public override void Paint(SKCanvas canvas, SKRect bounds) =>
        GradeBars.Paint(canvas, SKPoint.Empty, Grade, Box.IsRightToLeft);
}
