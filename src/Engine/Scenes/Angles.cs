namespace Mirevo.Engine.Scenes;

/// <summary>Rotations from and to degrees, directions and each other.</summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    /// <summary>Turns around z, then x, then y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>The angles of a rotation, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var (x, y, z, w) = (rotation.X, rotation.Y, rotation.Z, rotation.W);
        float sine = Math.Clamp(2 * (w * x - y * z), -1, 1);
        // Straight up or down, y and z turn around the same axis: y takes it all.
        bool pole = MathF.Abs(sine) > 0.99999f;
        float pitch = pole ? MathF.CopySign(MathF.PI / 2, sine) : MathF.Asin(sine);
        float yaw = pole
            ? MathF.Atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z))
            : MathF.Atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y));
        float roll = pole ? 0 : MathF.Atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
        return new Vector3(Wrap(pitch * ToDegrees), Wrap(yaw * ToDegrees), Wrap(roll * ToDegrees));
    }

    /// <summary>The rotation whose forward is the given direction.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up, forward);
        if (right.LengthSquared() < 1e-9f)
            right = Vector3.Cross(MathF.Abs(forward.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, forward);
        right = Vector3.Normalize(right);
        up = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            up.X, up.Y, up.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>Brings an angle into 0 up to 360.</summary>
    public static float Wrap(float degrees)
    {
        float wrapped = degrees % 360;
        if (wrapped < 0)
            wrapped += 360;
        return wrapped >= 360 ? 0 : wrapped;
    }

    /// <summary>The signed way from one angle to another, at most half a turn.</summary>
    public static float Difference(float from, float to)
    {
        float way = Wrap(to - from);
        return way > 180 ? way - 360 : way;
    }
}
