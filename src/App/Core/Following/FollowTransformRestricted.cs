using Mirevo.Engine;

namespace Mirevo.Core.Following;

/// <summary>Follows another object along some axes only, such as its place and heading without its tilt.</summary>
public sealed class FollowTransformRestricted : Component
{
    private Vector3 _basePosition;
    private Vector3 _baseEulerAngles;

    public Transform? TargetTransform { get; set; }

    public bool FollowPositionX { get; set; } = true;

    public bool FollowPositionY { get; set; } = true;

    public bool FollowPositionZ { get; set; } = true;

    public Vector3 PositionOffset { get; set; }

    public bool FollowRotationX { get; set; }

    public bool FollowRotationY { get; set; } = true;

    public bool FollowRotationZ { get; set; }

    /// <summary>Degrees.</summary>
    public Vector3 RotationOffset { get; set; }

    /// <summary>Where it is now counts for all that it does not follow.</summary>
    public void CaptureBasePose() => (_basePosition, _baseEulerAngles) = (Transform.Position, Transform.EulerAngles);

    /// <summary>Follows at once, from where it is now.</summary>
    public void Snap()
    {
        if (TargetTransform is null)
        {
            Log.Warning("Following", "[FollowTransformRestricted] No target transform assigned.");
            return;
        }
        CaptureBasePose();
        Follow();
    }

    protected override void OnEnable() => CaptureBasePose();

    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        if (TargetTransform is not { } target)
            return;
        var position = Choose(target.Position, _basePosition, FollowPositionX, FollowPositionY, FollowPositionZ);
        var angles = Choose(target.EulerAngles, _baseEulerAngles, FollowRotationX, FollowRotationY, FollowRotationZ);
        Transform.Place(position + PositionOffset, Angles.FromEuler(angles + RotationOffset));
    }

    private static Vector3 Choose(Vector3 one, Vector3 other, bool x, bool y, bool z) =>
        new(x ? one.X : other.X, y ? one.Y : other.Y, z ? one.Z : other.Z);
}
