using SkiaSharp;

namespace Mirevo.Engine.UI.Theme;

/// <summary>How far a surface stands out: flat shapes under it, without blur, so that they cost next to nothing.</summary>
public sealed class Depth
{
    private readonly Shade[] _shades;

    private Depth(params Shade[] shades)
    {
        _shades = shades;
        Reach = shades.Select(static shade => shade.Grow + shade.Down).DefaultIfEmpty().Max();
    }

    public static Depth Flat { get; } = new();

    public static Depth Panel { get; } = new(new(0.5f, 1, 0.16f), new(1, 2, 0.08f), new(2, 4, 0.05f));

    public static Depth Dialog { get; } =
        new(new(0.5f, 1, 0.20f), new(1, 3, 0.12f), new(2, 6, 0.08f), new(3, 10, 0.05f));

    /// <summary>How far it shows beyond the surface.</summary>
    public float Reach { get; }

    /// <param name="radius">The corners of the surface above.</param>
    public void Paint(SKCanvas canvas, SKRect bounds, float radius)
    {
        foreach (var shade in _shades)
        {
            var shape = SKRect.Inflate(bounds, shade.Grow, shade.Grow);
            shape.Offset(0, shade.Down);
            canvas.DrawRoundRect(shape, radius + shade.Grow, radius + shade.Grow, shade.Paint);
        }
    }

    /// <summary>The surface's own shape, grown on all sides and moved down.</summary>
    private sealed class Shade(float grow, float down, float alpha)
    {
        public float Grow { get; } = grow;

        public float Down { get; } = down;

        public SKPaint Paint { get; } = new() { Color = Palette.Ink.Fade(alpha), IsAntialias = true };
    }
}
