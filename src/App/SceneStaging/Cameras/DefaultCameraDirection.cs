using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>From the origin of the room straight ahead.</summary>
public sealed record DefaultCameraDirection : BaseCameraDirection
{
    public override void PlayDirection(bool animate)
    {
        base.PlayDirection(animate);
        CameraDirector.Instance?.ResetCamera();
    }
}
