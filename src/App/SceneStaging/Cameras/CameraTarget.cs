namespace Mirevo.SceneStaging.Cameras;

/// <summary>What views can aim at beside people.</summary>
public sealed class CameraTarget : Component
{
    public string CameraTargetID { get; init; } = "";

    public Vector3 TargetPosition => Transform.Position;
}
