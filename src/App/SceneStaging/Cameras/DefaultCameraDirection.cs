using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>From where the staging has put the learner, straight ahead.</summary>
public sealed record DefaultCameraDirection : BaseCameraDirection
{
    public override void PlayDirection(bool animate)
    {
        base.PlayDirection(animate);
        CameraDirector.Instance?.ResetCamera();
    }
}
