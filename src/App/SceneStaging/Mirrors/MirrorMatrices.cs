namespace Mirevo.SceneStaging.Mirrors;

/// <summary>How a camera sees a room in a plane. Row vectors, z forward, depth from -1 to 1.</summary>
public static class MirrorMatrices
{
    private const float Tiny = 1e-5f;

    /// <summary>Moves points to the other side of a plane.</summary>
    public static Matrix4x4 CalculateReflectionMatrix(Plane plane)
    {
        var (n, d) = (plane.Normal, plane.D);
        return new Matrix4x4(
            1 - 2 * n.X * n.X, -2 * n.X * n.Y, -2 * n.X * n.Z, 0,
            -2 * n.X * n.Y, 1 - 2 * n.Y * n.Y, -2 * n.Y * n.Z, 0,
            -2 * n.X * n.Z, -2 * n.Y * n.Z, 1 - 2 * n.Z * n.Z, 0,
            -2 * n.X * d, -2 * n.Y * d, -2 * n.Z * d, 1);
    }

    /// <summary>A plane of the world as a camera sees it.</summary>
    /// <param name="normal">Towards what is to be drawn.</param>
    public static Plane CameraSpacePlane(in Matrix4x4 view, Vector3 position, Vector3 normal)
    {
        var place = Vector3.Transform(position, view);
        var facing = Vector3.TransformNormal(normal, view);
        facing = facing.Length() > Tiny ? Vector3.Normalize(facing) : Vector3.Zero;
        return new Plane(facing, -Vector3.Dot(place, facing));
    }

    /// <summary>Draws nothing behind a plane, in place of nothing too near.</summary>
    /// <param name="clip">As the camera sees it.</param>
    public static Matrix4x4 MakeProjectionMatrixOblique(Matrix4x4 projection, Plane clip)
    {
        // Towards the corner of the picture that lies farthest on the plane's drawn side.
        var corner = new Vector3(
            (Math.Sign(clip.Normal.X) - projection.M31) / projection.M11, (Math.Sign(clip.Normal.Y) - projection.M32) / projection.M22, 1);
        var depth = new Vector4(clip.Normal, clip.D) * (2 / Vector3.Dot(clip.Normal, corner));
        (projection.M13, projection.M23, projection.M33, projection.M43) = (depth.X, depth.Y, depth.Z - 1, depth.W);
        return projection;
    }
}
