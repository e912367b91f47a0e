using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>A place from which the room can be shown, looking along its z.</summary>
public sealed class CameraLocation : PropLocation
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; init; } = 60;

    /// <summary>A face there would be in the picture, with nothing before it.</summary>
    public bool Shows(Vector3 face)
    {
        var way = Vector3.Transform(face - Transform.Position, Quaternion.Conjugate(Transform.Rotation));
        float height = MathF.Tan(FieldOfView / 2 * Angles.ToRadians) * way.Z;
        float width = height * (PlayerRigManager.Instance?.ActiveRig?.Camera?.Aspect ?? 1);
        return way.Z > 0 && MathF.Abs(way.X) < width && MathF.Abs(way.Y) < height;
    }
}
