using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>How something with an area looks: its ground, outline and corners, and how far it stands out.</summary>
public sealed record Surface
{
    /// <summary>How far the focus ring reaches outside the bounds.</summary>
    public const float FocusReach = 4;

    // Made once and only read by Skia, so that painting allocates nothing, on any thread.
    private readonly SKPaint _fill = new() { IsAntialias = true };
    private readonly SKPaint _line = new() { IsAntialias = true, IsStroke = true };

    public Surface(SKColor fill, float radius, SKColor line = default, float lineWidth = 1)
    {
        Radius = radius;
        _fill.Color = fill;
        _line.Color = line;
        _line.StrokeWidth = lineWidth;
    }

    /// <summary>Covers the whole room under a page; text may stand on it.</summary>
    public static Surface Veil { get; } = new(Palette.Veil, 0);

    /// <summary>Dims the room under a dialog; no text on it.</summary>
    public static Surface Scrim { get; } = new(Palette.Scrim, 0);

    /// <summary>Floats over the room.</summary>
    public static Surface Panel { get; } = new(Palette.Panel, Theme.Radius.Panel, Palette.Line) { Depth = Depth.Panel };

    /// <summary>A question or an error over everything else.</summary>
    public static Surface Dialog { get; } = Panel with { Depth = Depth.Dialog };

    /// <summary>Stands on a wall of the room.</summary>
    public static Surface PanelInRoom { get; } = new(Palette.PanelSolid, Theme.Radius.Panel, Palette.Line);

    /// <summary>Small things over people: captions, control strips, notifications.</summary>
    public static Surface Strip { get; } = new(Palette.Strip, Theme.Radius.Card, Palette.Line) { Depth = Depth.Panel };

    /// <summary>Drops down from a control.</summary>
    public static Surface Menu { get; } = new(Palette.PanelSolid, Theme.Radius.Card, Palette.Line) { Depth = Depth.Panel };

    public static Surface Tooltip { get; } =
        new(Palette.PanelSolid, Theme.Radius.Control, Palette.Line) { Depth = Depth.Panel };

    /// <summary>Holds data to read: quotes, graphs, tab bars.</summary>
    public static Surface Inset { get; } = new(Palette.Inset, Theme.Radius.Card);

    /// <summary>A key that can be pressed instead.</summary>
    public static Surface KeyHint { get; } = new(Palette.Inset, Theme.Radius.Tight);

    /// <summary>A few words about something, such as its duration.</summary>
    public static Surface Chip { get; } = new(Palette.Inset, Theme.Radius.Pill);

    /// <summary>A chip that asks for attention, such as "New".</summary>
    public static Surface ChipAccent { get; } = new(Palette.Accent, Theme.Radius.Pill);

    /// <summary>What somebody in the room said.</summary>
    public static Surface Speech { get; } =
        new(Palette.Card, Theme.Radius.Card, Palette.Line) { Tight = TightCorner.TopStart };

    /// <summary>What the learner said.</summary>
    public static Surface OwnSpeech { get; } = new(Palette.Inset, Theme.Radius.Card) { Tight = TightCorner.BottomEnd };

    public SKColor Fill => _fill.Color;

    public SKColor Line => _line.Color;

    public float Radius { get; }

    public Depth Depth { get; init; } = Depth.Flat;

    /// <summary>The one corner that is less round; it names the side of the speaker.</summary>
    public TightCorner Tight { get; init; }

    /// <summary>Paints it with its outline inside the bounds and its shadow outside.</summary>
    public void Paint(SKCanvas canvas, SKRect bounds, bool rightToLeft = false)
    {
        float radius = CornerOf(bounds);
        Depth.Paint(canvas, bounds, radius);
        if (Fill.Alpha > 0)
            PaintShape(canvas, bounds, radius, _fill, rightToLeft);
        float half = _line.StrokeWidth / 2;
        if (Line.Alpha > 0)
            PaintShape(canvas, SKRect.Inflate(bounds, -half, -half), radius - half, _line, rightToLeft);
    }

    /// <summary>Paints one surface on its way to another.</summary>
    /// <param name="share">0 for the first, 1 for the second.</param>
    public static void PaintMixed(
        SKCanvas canvas, SKRect bounds, Surface first, Surface second, float share, bool rightToLeft = false)
    {
        using var paint = new SKPaint();
        canvas.SaveLayer();
        PaintPart(first, 1 - share);
        // Added up, two solid surfaces stay solid.
        paint.BlendMode = SKBlendMode.Plus;
        PaintPart(second, share);
        canvas.Restore();

        void PaintPart(Surface surface, float strength)
        {
            paint.Color = SKColors.White.Fade(strength);
            canvas.SaveLayer(paint);
            surface.Paint(canvas, bounds, rightToLeft);
            canvas.Restore();
        }
    }

    /// <summary>Rings the surface to show that the keyboard is on it: white, with a dark gap for light surfaces.</summary>
    public void PaintFocus(SKCanvas canvas, SKRect bounds)
    {
        PaintRing(canvas, bounds, Palette.Ink, FocusReach / 4);
        PaintRing(canvas, bounds, Palette.Focus, FocusReach * 3 / 4);
    }

    private void PaintRing(SKCanvas canvas, SKRect bounds, SKColor colour, float distance)
    {
        using var paint = new SKPaint
        {
            Color = colour,
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = FocusReach / 2,
        };
        float radius = CornerOf(bounds) + distance;
        canvas.DrawRoundRect(SKRect.Inflate(bounds, distance, distance), radius, radius, paint);
    }

    private float CornerOf(SKRect bounds) => Math.Min(Radius, Math.Min(bounds.Width, bounds.Height) / 2);

    private void PaintShape(SKCanvas canvas, SKRect bounds, float radius, SKPaint paint, bool rightToLeft)
    {
        if (Tight == TightCorner.None)
        {
            canvas.DrawRoundRect(bounds, radius, radius, paint);
            return;
        }
        Span<SKPoint> corners = [new(radius, radius), new(radius, radius), new(radius, radius), new(radius, radius)];
        corners[CornerIndex(rightToLeft)] = new SKPoint(Theme.Radius.Tight, Theme.Radius.Tight);
        using var shape = new SKRoundRect();
        shape.SetRectRadii(bounds, corners);
        canvas.DrawRoundRect(shape, paint);
    }

    /// <summary>Skia counts corners clockwise from the upper left.</summary>
    private int CornerIndex(bool rightToLeft) =>
        Tight == TightCorner.TopStart ? (rightToLeft ? 1 : 0) : (rightToLeft ? 3 : 2);
}

public enum TightCorner
{
    None,
    TopStart,
    BottomEnd,
}
