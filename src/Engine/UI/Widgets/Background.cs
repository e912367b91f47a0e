/*
 * Draws one themed surface across its box, aligned to pixels, and offers it as a plain fill while
 * it has square corners and a fully transparent line.
 */
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Paints a surface of the theme over the whole box.</summary>
public sealed class Background : Graphic
{
    private Surface _surface = Surface.Panel;

    public Surface Surface
    {
        get => _surface;
        set
        {
            if (_surface == value)
                return;
            _surface = value;
            // Reach is read from the surface's depth, so it can change here along with the look.
            Box.Canvas?.MarkMoved();
            MarkChanged();
        }
    }

    public override float Reach => Surface.Depth.Reach;

    public override PlainFill? Plain =>
        Surface is { Radius: 0, Line.Alpha: 0 } ? new PlainFill(Surface.Fill) : null;

    public override void Paint(SKCanvas canvas, SKRect bounds) =>
        Surface.Paint(canvas, bounds.OnPixels(canvas), Box.IsRightToLeft);
}
