using Mirevo.SceneStaging.Environments;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>A place from which the room can be shown, looking along its z.</summary>
public sealed class CameraLocation : PropLocation
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; init; } = 60;
}
