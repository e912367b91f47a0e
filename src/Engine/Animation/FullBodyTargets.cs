using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Where a body that follows a headset or sits in a fixed seat wants its head, pelvis, hands and feet. Nothing moves it
/// there yet.
/// </summary>
public sealed class FullBodyTargets : Component
{
    public SpineTarget Spine { get; private set; } = null!;

    public LimbTarget LeftArm { get; private set; } = null!;

    public LimbTarget RightArm { get; private set; } = null!;

    public LimbTarget LeftLeg { get; private set; } = null!;

    public LimbTarget RightLeg { get; private set; } = null!;

    protected override void OnCreate()
    {
        var skeleton = Object.Get<Skeleton>();
        Spine = new SpineTarget(skeleton["Hips"], skeleton["Head"]);
        LeftArm = new LimbTarget(skeleton["LeftUpperArm"], skeleton["LeftLowerArm"], skeleton["LeftHand"]);
        RightArm = new LimbTarget(skeleton["RightUpperArm"], skeleton["RightLowerArm"], skeleton["RightHand"]);
        LeftLeg = new LimbTarget(skeleton["LeftUpperLeg"], skeleton["LeftLowerLeg"], skeleton["LeftFoot"]);
        RightLeg = new LimbTarget(skeleton["RightUpperLeg"], skeleton["RightLowerLeg"], skeleton["RightFoot"]);
    }
}

/// <summary>An arm or a leg. Weights go from 0 to 1.</summary>
public sealed class LimbTarget(Bone upper, Bone lower, Bone end)
{
    public Bone Upper { get; } = upper;

    public Bone Lower { get; } = lower;

    public Bone End { get; } = end;

    public Transform? Target { get; set; }

    public float PositionWeight { get; set; }

    public float RotationWeight { get; set; }

    /// <summary>Where the elbow or knee points.</summary>
    public Transform? BendGoal { get; set; }

    public float BendGoalWeight { get; set; }
}

/// <summary>The trunk, between the pelvis and the head.</summary>
public sealed class SpineTarget(Bone pelvis, Bone head)
{
    public Bone Pelvis { get; } = pelvis;

    public Bone Head { get; } = head;

    public Transform? HeadTarget { get; set; }

    public float HeadWeight { get; set; }

    public Transform? PelvisTarget { get; set; }

    public float PelvisPositionWeight { get; set; }

    public float PelvisRotationWeight { get; set; }
}
