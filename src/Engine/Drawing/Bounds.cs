/*
 * Boxes are plain values: each operation builds a new one by taking the smaller or larger
 * coordinate per axis, and relies on Min not exceeding Max.
 */
namespace Mirevo.Engine.Drawing;

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        // No points give a box of no size at the origin, and With would still stretch to include
        // it.
        if (points.IsEmpty)
            return default;
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return new Bounds(min, max);
    }

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>
    /// Edges count: a box ending at x = 1 touches one starting there, if y and z overlap too.
    /// </summary>
    public bool Touches(Bounds other) =>
        Vector3.LessThanOrEqualAll(Min, other.Max) && Vector3.LessThanOrEqualAll(other.Min, Max);

    /// <summary>The box around this one after it was moved and turned.</summary>
    public Bounds Moved(in Matrix4x4 by)
    {
        var centre = Vector3.Transform(Centre, by);
        var half = Size / 2;
        // Each row is where one axis goes; absolute values keep turns from shrinking the box. A
        // quarter turn about z makes half (1, 2, 0) reach (2, 1, 0).
        var reach = Vector3.Abs(new Vector3(by.M11, by.M12, by.M13)) * half.X
            + Vector3.Abs(new Vector3(by.M21, by.M22, by.M23)) * half.Y
            + Vector3.Abs(new Vector3(by.M31, by.M32, by.M33)) * half.Z;
        return new Bounds(centre - reach, centre + reach);
    }
}
