using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Moves a body so that its head, hands and feet are where they should be: those of whoever wears a headset, or of a
/// recording of them. Everything else follows as it does in people. What has no target keeps the pose of the clips.
/// </summary>
public sealed class FullBodyTargets : PoseSolver
{
    private SpineSolver _trunk = null!;
    private ArmSolver[] _arms = [];
    private LimbSolver[] _legs = [];
    private Footing _footing = null!;

    public SpineTarget Spine { get; private set; } = null!;

    public LimbTarget LeftArm { get; private set; } = null!;

    public LimbTarget RightArm { get; private set; } = null!;

    public LimbTarget LeftLeg { get; private set; } = null!;

    public LimbTarget RightLeg { get; private set; } = null!;

    /// <summary>Before whatever turns the head: a recorded body can still look at somebody.</summary>
    internal override int Order => -1;

    /// <summary>Then the hips are below the head, and the feet step after them.</summary>
    private bool Stands => Spine.PelvisPositionWeight <= 0;

    protected internal override void Solve()
    {
        if (Spine.HeadTarget is { } head)
        {
            var feet = (Left: PlaceOf(LeftLeg.End), Right: PlaceOf(RightLeg.End));
            MoveTrunk(PlaceOf(head), ref feet);
            _legs[0].Solve(PlaceOf(LeftLeg, feet.Left));
            _legs[1].Solve(PlaceOf(RightLeg, feet.Right));
        }
        foreach (var arm in _arms)
            arm.Solve();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Spine = new SpineTarget(Skeleton["Hips"], Skeleton["Head"]);
        LeftArm = Limb("LeftUpperArm", "LeftLowerArm", "LeftHand");
        RightArm = Limb("RightUpperArm", "RightLowerArm", "RightHand");
        LeftLeg = Limb("LeftUpperLeg", "LeftLowerLeg", "LeftFoot");
        RightLeg = Limb("RightUpperLeg", "RightLowerLeg", "RightFoot");
        _trunk = new SpineSolver(Skeleton);
        _arms = [new ArmSolver(Skeleton, LeftArm, side: -1), new ArmSolver(Skeleton, RightArm, side: 1)];
        _legs = [LimbSolver.OfLeg(Skeleton, LeftLeg, side: -1), LimbSolver.OfLeg(Skeleton, RightLeg, side: 1)];
        _footing = new Footing();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _footing.Reset();
    }

    private LimbTarget Limb(string upper, string lower, string end) => new(Skeleton[upper], Skeleton[lower], Skeleton[end]);

    private void MoveTrunk(Placement head, ref (Placement Left, Placement Right) feet)
    {
        var hips = PlaceOf(Spine.Pelvis);
        if (Spine.PelvisTarget is { } pelvis && !Stands)
        {
            var wanted = PlaceOf(pelvis);
            hips = new Placement(
                Vector3.Lerp(hips.Position, wanted.Position, Spine.PelvisPositionWeight),
                Quaternion.Slerp(hips.Rotation, wanted.Rotation, Spine.PelvisRotationWeight));
        }
        if (Stands)
        {
            hips = _trunk.StandBelow(head, hips, _footing.Heading);
            feet = _footing.Follow((hips.Position + head.Position) / 2, head.Heading, feet, World.Clock.Delta);
        }
        _trunk.Solve(hips, head, HandsTurn(), canRise: !Stands);
    }

    /// <summary>Who reaches ahead with one hand turns that shoulder to the front, too. In degrees.</summary>
    private float HandsTurn()
    {
        if (LeftArm is not { Target: { } left, PositionWeight: > 0 } || RightArm is not { Target: { } right, PositionWeight: > 0 })
            return 0;
        return 18 * Math.Clamp((PlaceOf(left).Position.Z - PlaceOf(right).Position.Z) / 0.5f, -1, 1);
    }

    private Placement PlaceOf(LimbTarget limb, Placement otherwise) =>
        limb is { Target: { } target, PositionWeight: > 0 } ? PlaceOf(target) : otherwise;

    private static Placement PlaceOf(Bone bone) => new(bone.BodyPosition, bone.BodyRotation);

    private Placement PlaceOf(Transform target) => Placement.Of(target, Skeleton.Transform);
}
