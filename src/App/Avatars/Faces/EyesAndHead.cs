using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Faces;

/// <summary>Turns the head softly to what somebody looks at.</summary>
public sealed partial class EyesAndHead : Component
{
    /// <summary>Radians a second that the head turns at most.</summary>
    private const float MostTurn = 4;

    /// <summary>Share of the way, a second, at which the aim follows.</summary>
    private const float FollowSpeed = 7;

    /// <summary>How fast the head takes up a look or leaves it, a second.</summary>
    private const float WeightSpeed = 1.5f;

    private Bone _head = null!;
    private LookAt _ik = null!;
    private Transform? _lastTarget;
    private Vector3 _start;
    private Vector3 _target;
    private Vector3 _direction;
    private float _switch;

    /// <summary>Null lets head and eyes rest.</summary>
    public Transform? LookAtTarget { get; set; }

    /// <summary>How far the head goes along at most, 0 to 1.</summary>
    public float HeadIKWeight { get; set; } = 1;

    /// <summary>How much of that the clip that plays allows, 0 to 1.</summary>
    public float IKWeightScale { get; set; } = 1;

    protected override void OnCreate()
    {
        var skeleton = Object.Get<Skeleton>();
        _head = skeleton["Head"];
        _eyes = [skeleton["LeftEye"], skeleton["RightEye"]];
        _ik = Object.GetOrAdd<LookAt>();
        // The easing is done here, and the eyes turn by themselves. The head keeps the nods of the clips.
        (_ik.TurnTime, _ik.CalmTime, _ik.EyesWeight) = (0, 0.3f, 0);
    }

    protected override void OnEnable()
    {
        EventsManager.Subscribe<AvatarMovedSeatEvent>(ResetHead);
        Object.Get<Skeleton>().Solved += TurnEyes;
    }

    protected override void OnDisable()
    {
        EventsManager.Unsubscribe<AvatarMovedSeatEvent>(ResetHead);
        Object.Get<Skeleton>().Solved -= TurnEyes;
    }

    protected override void Update()
    {
        if (AppSettings.SoftPaused)
            return;
        if (LookAtTarget != _lastTarget)
            BeginTurn();
        float seconds = World.Clock.Delta;
        float weight = _ik.Weight - (WeightSpeed * seconds);
        if (LookAtTarget is { } target)
        {
            Aim(target.Position, seconds);
            weight = Math.Min(IKWeightScale * HeadIKWeight, _ik.Weight + (WeightSpeed * seconds));
        }
        _ik.Weight = Math.Max(weight, 0);
    }

    /// <summary>Goes on from where the head is aimed now.</summary>
    private void BeginTurn()
    {
        if (_lastTarget is null && LookAtTarget is { } first && _ik.Weight <= 0)
            _ik.Point = _target = first.Position;
        (_start, _direction) = (_ik.Point, _ik.Point - _head.Position);
        (_lastTarget, _switch) = (LookAtTarget, 0);
    }

    private void Aim(Vector3 target, float seconds)
    {
        float share = Math.Clamp(FollowSpeed * seconds, 0, 1);
        _switch += (1 - _switch) * share;
        _target = Vector3.Lerp(_target, target, share);
        var wanted = Vector3.Lerp(_start, _target, _switch) - _head.Position;
        _direction = Turn(_direction, wanted, share, MostTurn * seconds);
        _ik.Point = _head.Position + _direction;
    }

    /// <summary>Some share of the way from one direction to another, and a little more.</summary>
    private static Vector3 Turn(Vector3 from, Vector3 to, float share, float more)
    {
        if (from == Vector3.Zero || to == Vector3.Zero)
            return to;
        var (start, end) = (Angles.Look(from, Vector3.UnitY), Angles.Look(to, Vector3.UnitY));
        float angle = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(start, end)), 0, 1));
        float part = angle > 0 ? Math.Min(share + (more / angle), 1) : 1;
        return Vector3.Transform(Vector3.UnitZ, Quaternion.Slerp(start, end, part)) * to.Length();
    }

    /// <summary>In a new seat the head takes up its look again from nothing.</summary>
    private void ResetHead(AvatarMovedSeatEvent moved)
    {
        if (moved.Avatar.Object == Object)
            _ik.Weight = 0;
    }
}
