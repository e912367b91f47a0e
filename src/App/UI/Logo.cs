using SkiaSharp;

namespace Mirevo.UI;

/// <summary>Two speech bubbles that lean on each other: one half of the application's sign, mirrored for the other.</summary>
public sealed class Logo : Graphic
{
    /// <summary>Of one bubble, in the units of its outline.</summary>
    private const float Width = 91;
    private const float Height = 157;

    private static readonly SKPath _bubble = Draw();

    /// <summary>What others say is white; the learner's half has the accent.</summary>
    public bool IsOther { get; init; }

    public override float ContentWidth => Width / Height * 40;

    public override float ContentHeight(float width) => width * Height / Width;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = IsOther ? Palette.Text : Palette.Accent };
        using var _ = new SKAutoCanvasRestore(canvas);
        float scale = bounds.Width / Width;
        canvas.Scale(IsOther ? -scale : scale, scale);
        canvas.Translate(IsOther ? -Width : 0, 0);
        canvas.DrawPath(_bubble, paint);
    }

    private static SKPath Draw()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, 45);
        path.ArcTo(45, 45, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, 45, 0);
        path.ArcTo(46, 45, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, Width, 45);
        path.LineTo(Width, 87);
        path.ArcTo(25, 25, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, 66, 112);
        path.LineTo(45, 112);
        path.LineTo(10, 154);
        path.QuadTo(2, 160, 0, 150);
        path.Close();
        return path.Detach();
    }
}
