using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

internal static class Shapes
{
    /// <summary>All pixels that the rectangle touches.</summary>
    public static SKRectI ToPixels(this SKRect area, float density) => area.IsEmpty ? SKRectI.Empty : new SKRectI(
        (int)MathF.Floor(area.Left * density), (int)MathF.Floor(area.Top * density),
        (int)MathF.Ceiling(area.Right * density), (int)MathF.Ceiling(area.Bottom * density));

    /// <summary>What both have in common; empty where that has no area.</summary>
    public static SKRect CutTo(this SKRect area, SKRect other)
    {
        var common = SKRect.Intersect(area, other);
        return common is { Width: > 0, Height: > 0 } ? common : SKRect.Empty;
    }

    /// <summary>The same rectangle with its edges between pixels, where they are sharp.</summary>
    public static SKRect OnPixels(this SKRect area, SKCanvas canvas)
    {
        var matrix = canvas.TotalMatrix;
        if (matrix is not { SkewX: 0, SkewY: 0 } || !matrix.TryInvert(out var inverse))
            return area;
        var pixels = matrix.MapRect(area);
        var (left, right) = OnPixels(pixels.Left, pixels.Right);
        var (top, bottom) = OnPixels(pixels.Top, pixels.Bottom);
        return inverse.MapRect(new SKRect(left, top, right, bottom));
    }

    /// <summary>The bounds of the rectangle after the matrix.</summary>
    public static SKRect Map(this in Matrix3x2 matrix, SKRect area)
    {
        if (matrix is { M12: 0, M21: 0, M11: > 0, M22: > 0 })
        {
            return new SKRect(
                area.Left * matrix.M11 + matrix.M31, area.Top * matrix.M22 + matrix.M32,
                area.Right * matrix.M11 + matrix.M31, area.Bottom * matrix.M22 + matrix.M32);
        }
        return matrix.ToSkia().MapRect(area);
    }

    public static SKMatrix ToSkia(this in Matrix3x2 matrix) => new(
        matrix.M11, matrix.M21, matrix.M31,
        matrix.M12, matrix.M22, matrix.M32,
        0, 0, 1);

    /// <summary>Neighbours keep their common edge, and hairlines their width.</summary>
    private static (float From, float To) OnPixels(float from, float to)
    {
        const float Hairline = 3;
        float start = MathF.Round(from);
        float end = to - from < Hairline ? start + MathF.Max(1, MathF.Round(to - from)) : MathF.Round(to);
        return (start, end);
    }
}
