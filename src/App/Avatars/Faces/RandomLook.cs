using Mirevo.Engine;
using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Faces;

/// <summary>Eyes that glance around, or follow something: for heads without <see cref="EyesAndHead"/>. A <see cref="Face"/> blinks.</summary>
public sealed class RandomLook : Component
{
    private Bone[] _eyes = [];
    private Quaternion _glance = Quaternion.Identity;
    private double _nextGlance;

    /// <summary>Followed while the eyes do not glance around.</summary>
    public Transform? LookTarget { get; set; }

    public bool GlancesAround { get; set; } = true;

    /// <summary>Seconds from one glance to the next, give or take one.</summary>
    public float ChangeLookPeriod { get; init; } = 3;

    /// <summary>Degrees, up and down and to the sides.</summary>
    public float RandomLookMaxAngle { get; init; } = 20;

    /// <summary>Degrees that the eyes follow a target.</summary>
    public float EyeTrackMaxAngle { get; init; } = 10;

    protected override void OnCreate()
    {
        var skeleton = Object.Get<Skeleton>();
        _eyes = [skeleton["LeftEye"], skeleton["RightEye"]];
    }

    protected override void OnEnable() => Object.Get<Skeleton>().Solved += TurnEyes;

    protected override void OnDisable() => Object.Get<Skeleton>().Solved -= TurnEyes;

    private void TurnEyes()
    {
        if (GlancesAround && World.Clock.Time >= _nextGlance)
        {
            _glance = Angles.FromEuler(Any(), Any(), 0);
            _nextGlance = World.Clock.Time + ChangeLookPeriod + Random.Shared.Between(-1, 1);
        }
        var look = GlancesAround ? _glance : LookTarget is { } target ? Follow(target) : Quaternion.Identity;
        foreach (var eye in _eyes)
            eye.LocalRotation = look;

        float Any() => Random.Shared.Between(-RandomLookMaxAngle, RandomLookMaxAngle);
    }

    private Quaternion Follow(Transform target)
    {
        var way = Vector3.Transform(target.Position - _eyes[0].Position, Quaternion.Conjugate(_eyes[0].Parent!.Rotation));
        var wanted = Angles.Look(way, Vector3.UnitY);
        float angle = 2 * MathF.Acos(Math.Clamp(MathF.Abs(wanted.W), 0, 1)) / Angles.ToRadians;
        return angle <= EyeTrackMaxAngle ? wanted : Quaternion.Slerp(Quaternion.Identity, wanted, EyeTrackMaxAngle / angle);
    }
}
