using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Out of somebody's eyes, turned to others.</summary>
public sealed record POVCameraDirection : BaseCameraDirection
{
    /// <summary>Degrees that the camera looks below the faces, which shows them above the middle.</summary>
    private const float FaceAngle = 7;

    /// <summary>Name of a character.</summary>
    public string Pov { get; init; } = "";

    public List<string> Targets { get; init; } = [];

    public override void PlayDirection(bool animate)
    {
        base.PlayDirection(animate);
        if (Targets.Count == 0 || Pov.Length == 0)
            return;
        if (AvatarManager.Instance?.GetAvatar(Pov) is not { } viewer || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return;
        var aim = Targets.Select(PlaceOf).Aggregate(static (sum, point) => sum + point) / Targets.Count;
        var eyes = viewer.Transform.Position with { Y = viewer.HeadTransform.Position.Y };
        var before = rig.EyeTransform.Rotation;
        rig.SetPositionRotation(eyes, Quaternion.Identity, PlayerRig.ReferencePoint.Eye);
        rig.LookFrom(viewer);
        rig.CameraController?.SetWorldRotation(before); // A gentle turn begins where the learner looks.
        rig.CameraController?.LookAt(aim, CameraController.DefaultFOV, FaceAngle, animate);
    }

    /// <summary>Somebody's face, a marked target, or anything else that people can look at. Failing that, the first target.</summary>
    private static Vector3 PlaceOf(string name)
    {
        if (AvatarManager.Instance?.GetAvatar(name, errorOnNotFound: false) is { } avatar)
            return avatar.AverageHeadPosition;
        var targets = World.Current.Scenes.FindAll<CameraTarget>();
        return targets.Find(target => target.CameraTargetID == name)?.TargetPosition
            ?? World.Current.Scenes.FindAll<MVGazeTarget>().Find(target => target.ID == name)?.Position
            ?? targets.FirstOrDefault()?.TargetPosition
            ?? Vector3.Zero;
    }
}
