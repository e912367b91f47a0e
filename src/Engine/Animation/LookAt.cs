using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Turns eyes, head and a little of the spine to a point. The eyes arrive first and the head follows; what lies behind
/// the person is let go. Nods and other quick moves of the clips stay visible.
/// </summary>
public sealed class LookAt : PoseSolver
{
    /// <summary>Degrees to each side of the chest; what is farther round is behind the person.</summary>
    private const float Reach = 110;

    /// <summary>Degrees within which it is let go, so that the head does not jump.</summary>
    private const float Edge = 25;

    private const float NeckShare = 0.4f;

    private Bone[] _spine = [];
    private Bone[] _shoulders = [];
    private Bone _neck = null!;
    private Bone _head = null!;
    private Gaze? _gaze;

    /// <summary>Directions count in these axes: those of the body, or of the chest of who lies.</summary>
    private Quaternion _axes = Quaternion.Identity;
    private Spring _yaw;
    private Spring _pitch;
    private Spring _calmYaw;
    private Spring _calmPitch;

    /// <summary>Farthest turn of the head from the chest.</summary>
    public static Direction HeadLimit { get; } = new(65, 35);

    /// <summary>Farthest turn of the eyes from the head.</summary>
    public static Direction EyesLimit { get; } = new(25, 18);

    /// <summary>Farthest turn of the chest from where the clips have it.</summary>
    public static Direction SpineLimit { get; } = new(8, 0);

    /// <summary>Followed while it is set; otherwise <see cref="Point"/> stays where it was put.</summary>
    public Transform? Target { get; set; }

    /// <summary>What to look at, in the world.</summary>
    public Vector3 Point { get; set; }

    /// <summary>0 to let go, 1 to look.</summary>
    public float Weight { get; set; }

    /// <summary>Share of the way that the chest turns, with the arms staying where they are.</summary>
    public float SpineWeight { get; set; } = 0.12f;

    /// <summary>Share of the way that the head turns; the eyes do the rest.</summary>
    public float HeadWeight { get; set; } = 0.85f;

    public float EyesWeight { get; set; } = 1;

    /// <summary>Seconds that the head lags behind the eyes; 0 to arrive at once.</summary>
    public float TurnTime { get; set; } = 0.25f;

    /// <summary>
    /// Seconds over which the clips' own moves of the head are evened out before it is aimed: without a
    /// <see cref="TurnTime"/>, nods stay visible by this.
    /// </summary>
    public float CalmTime { get; set; }

    protected internal override void Solve()
    {
        if (Target is not null)
            Point = Target.Position;
        var target = Skeleton.Transform.ToLocalPoint(Point);
        var trunk = _spine[^1].BodyRotation;
        _axes = Vector3.Transform(Vector3.UnitY, trunk).Y > 0.5f ? Quaternion.Identity : trunk;
        var chest = Facing(_spine[^1]);
        var head = Facing(_head);
        var calm = Calm(head);
        var wanted = Direction.Of(Vector3.Transform(target - _head.BodyPosition, Quaternion.Conjugate(_axes)));
        float weight = Weight * Math.Clamp((Reach + Edge - MathF.Abs(chest.To(wanted).Yaw)) / Edge, 0, 1);

        var limited = chest + chest.To(calm + calm.To(wanted) * HeadWeight).Within(HeadLimit);
        var goal = calm.To(limited) * weight;
        _yaw.Follow(goal.Yaw, TurnTime, World.Clock.Delta);
        _pitch.Follow(goal.Pitch, TurnTime, World.Clock.Delta);
        var turn = new Direction(_yaw.Value, _pitch.Value);
        if (MathF.Abs(turn.Yaw) + MathF.Abs(turn.Pitch) > 0.01f)
            Turn(head, turn);
        _gaze?.Turn(target, weight * EyesWeight, World.Clock.Delta);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _spine = [Skeleton["Spine"], Skeleton["Chest"], Skeleton["UpperChest"]];
        _shoulders = [Skeleton["LeftShoulder"], Skeleton["RightShoulder"]];
        _neck = Skeleton["Neck"];
        _head = Skeleton["Head"];
        if (Skeleton.Find("LeftEye") is { } left && Skeleton.Find("RightEye") is { } right)
            _gaze = new Gaze(_head, left, right);
    }

    private Direction Facing(Bone bone) =>
        Direction.Of(Vector3.Transform(Vector3.UnitZ, Quaternion.Conjugate(_axes) * bone.BodyRotation));

    private Direction Calm(Direction head)
    {
        _calmYaw.Follow(_calmYaw.Value + Angles.Difference(_calmYaw.Value, head.Yaw), CalmTime, World.Clock.Delta);
        _calmPitch.Follow(head.Pitch, CalmTime, World.Clock.Delta);
        return new Direction(_calmYaw.Value, _calmPitch.Value);
    }

    private void Turn(Direction head, Direction turn)
    {
        // Read before anything moves: each bone turns by its own share of the whole.
        var neckRotation = Turned(_neck, head.TurnTo(head + turn * NeckShare));
        var headRotation = Turned(_head, head.TurnTo(head + turn));
        TurnSpine((turn * SpineWeight).Within(SpineLimit).Yaw);
        _neck.BodyRotation = neckRotation;
        _head.BodyRotation = headRotation;
    }

    private Quaternion Turned(Bone bone, Quaternion turn) => _axes * turn * Quaternion.Conjugate(_axes) * bone.BodyRotation;

    private void TurnSpine(float yaw)
    {
        // The arms keep their directions, so that hands stay on the table.
        var (left, right) = (_shoulders[0].BodyRotation, _shoulders[1].BodyRotation);
        var share = Angles.FromEuler(0, yaw / _spine.Length, 0);
        foreach (var bone in _spine)
            bone.LocalRotation = share * bone.LocalRotation;
        _shoulders[0].BodyRotation = left;
        _shoulders[1].BodyRotation = right;
    }
}
