using Mirevo.Engine.Drawing;

namespace Mirevo.Core.Following;

/// <summary>Comes after the learner's view softly, and turns with it.</summary>
public sealed class StickToCamera : Component
{
    /// <summary>Metres above the camera, where there is no headset.</summary>
    private const float PcOffset = 0.05f;

    private Camera? _camera;

    /// <summary>Share of the way in each frame.</summary>
    public float FollowPositionSpeed { get; set; } = 0.1f;

    public float FollowRotationSpeed { get; set; } = 0.1f;

    protected override void OnCreate()
    {
        _camera = Camera.Main;
        if (_camera is { } camera)
            Transform.Place(camera.Transform.Position, camera.Transform.Rotation);
    }

    protected override void Update()
    {
        if (!_camera.Exists())
            return;
        var place = _camera.Transform.Position + (Vector3.UnitY * (AppSettings.Features.VR ? 0 : PcOffset));
        Transform.Place(
            Vector3.Lerp(Transform.Position, place, Math.Clamp(FollowPositionSpeed, 0, 1)),
            Quaternion.Lerp(Transform.Rotation, _camera.Transform.Rotation, Math.Clamp(FollowRotationSpeed, 0, 1)));
    }
}
