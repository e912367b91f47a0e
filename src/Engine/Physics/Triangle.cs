/*
 * Holds three corners and the geometry that the triangle tree and mesh colliders build on: centres
 * for sorting, bounds for boxes, and the ray test.
 */
using System.Runtime.InteropServices;
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

internal readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C)
{
    public Vector3 Centre => (A + B + C) / 3;

    public Vector3 Normal => Vector3.Normalize(Vector3.Cross(B - A, C - A));

    /// <summary>
    /// Reads the triangles as one run of corners, which works only while the struct holds nothing
    /// but its three vectors.
    /// </summary>
    public static Bounds BoundsOf(ReadOnlySpan<Triangle> triangles) =>
        Bounds.Of(MemoryMarshal.Cast<Triangle, Vector3>(triangles));

    public Triangle Moved(in Matrix4x4 by) =>
        new(Vector3.Transform(A, by), Vector3.Transform(B, by), Vector3.Transform(C, by));

    /// <summary>Shortens the length to where the ray meets this, from either side.</summary>
    public bool Meets(in Ray ray, ref float length)
    {
        var (ab, ac) = (B - A, C - A);
        var across = Vector3.Cross(ray.Direction, ac);
        float scale = Vector3.Dot(ab, across);
        // The ray runs along the plane, or the triangle has no area.
        if (scale == 0)
            return false;
        var from = ray.Origin - A;
        float alongB = Vector3.Dot(from, across) / scale;
        var up = Vector3.Cross(from, ab);
        float alongC = Vector3.Dot(ray.Direction, up) / scale;
        float at = Vector3.Dot(ac, up) / scale;
        // Written as a negation so that NaN also counts as a miss.
        if (!(alongB >= 0 && alongC >= 0 && alongB + alongC <= 1 && at > 0 && at < length))
            return false;
        length = at;
        return true;
    }
}
