/*
 * Keeps a share within 0 to 1 and has Track paint it in the accent colour, along the reading
 * direction.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>How much is done, as a line.</summary>
public sealed class ProgressBar : Graphic
{
    private float _share;
    private float _thickness = Metrics.Track;

    /// <summary>0 to 1.</summary>
    public float Share { get => _share; set => Change(ref _share, Math.Clamp(value, 0, 1)); }

    public float Thickness { get => _thickness; set => Change(ref _thickness, value); }

    /// <summary>
    /// The line's thickness is also the height it asks for, whatever the width.
    /// </summary>
    public override float ContentHeight(float width) => Thickness;

    public override void Paint(SKCanvas canvas, SKRect bounds) =>
        Track.Paint(canvas, bounds, Share, Palette.Accent, Box.IsRightToLeft, Thickness);
}
