namespace Mirevo.Engine.Drawing;

/// <summary>The part of the world that a camera can see, as the planes around it.</summary>
internal readonly struct ViewVolume
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    /// <param name="toScreen">From the world to the screen, depth from -1 to 1.</param>
    public ViewVolume(in Matrix4x4 toScreen)
    {
        var columns = Matrix4x4.Transpose(toScreen);
        var (x, y, z, w) = (Row(columns, 0), Row(columns, 1), Row(columns, 2), Row(columns, 3));
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>May say yes to a box just outside a corner.</summary>
    public bool Sees(Bounds box)
    {
        var (centre, half) = (new Vector4(box.Centre, 1), box.Size / 2);
        return Reaches(_left, centre, half) && Reaches(_right, centre, half) && Reaches(_bottom, centre, half)
            && Reaches(_top, centre, half) && Reaches(_near, centre, half) && Reaches(_far, centre, half);
    }

    private static bool Reaches(Vector4 plane, Vector4 centre, Vector3 half) =>
        Vector4.Dot(plane, centre) + Vector3.Dot(Vector3.Abs(plane.AsVector3()), half) >= 0;

    private static Vector4 Row(in Matrix4x4 matrix, int row) =>
        new(matrix[row, 0], matrix[row, 1], matrix[row, 2], matrix[row, 3]);
}
