using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

internal static class Shapes
{
    /// <summary>All pixels that the rectangle touches.</summary>
    public static SKRectI ToPixels(this SKRect area, float density) => area.IsEmpty ? SKRectI.Empty : new SKRectI(
        (int)MathF.Floor(area.Left * density), (int)MathF.Floor(area.Top * density),
        (int)MathF.Ceiling(area.Right * density), (int)MathF.Ceiling(area.Bottom * density));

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
}
