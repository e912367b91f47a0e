/*
 * Paints a line of height 1 over the whole width of its box.
 */
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A hairline across the middle of its box.</summary>
public sealed class Divider : Graphic
{
    public override float ContentHeight(float width) => 1;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { Color = Palette.Line };
        // In a box from 0 to 9 the middle is 4.5, so the line runs from 4 to 5.
        var line = SKRect.Create(bounds.Left, bounds.MidY - 0.5f, bounds.Width, 1);
        canvas.DrawRect(line.OnPixels(canvas), paint);
    }
}
