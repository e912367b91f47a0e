using Mirevo.Engine.Animation;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>
/// Brings what stands in right-handed files into this engine's left-handed space by negating x, so that what faces +z
/// in the file still does.
/// </summary>
public static class Mirror
{
    public static Vector3 Point(Vector3 point) => point with { X = -point.X };

    public static Quaternion Rotation(Quaternion rotation) => new(rotation.X, -rotation.Y, -rotation.Z, rotation.W);

    internal static PackedRotation Rotation(PackedRotation rotation) =>
        new(rotation.X, (short)-rotation.Y, (short)-rotation.Z, rotation.W);

    public static Matrix4x4 Matrix(Matrix4x4 matrix)
    {
        var flip = Matrix4x4.CreateScale(-1, 1, 1);
        return flip * matrix * flip;
    }
}
