using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>The trunk, between the pelvis and the head.</summary>
public sealed class SpineTarget(Bone pelvis, Bone head)
{
    public Bone Pelvis { get; } = pelvis;

    public Bone Head { get; } = head;

    public Transform? HeadTarget { get; set; }

    /// <summary>Followed by who sits.</summary>
    public Transform? PelvisTarget { get; set; }

    /// <summary>From 0, for who stands and is where the head is, to 1.</summary>
    public float PelvisPositionWeight { get; set; }

    public float PelvisRotationWeight { get; set; }
}
