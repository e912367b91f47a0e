using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>An arm or a leg. Weights go from 0 to 1.</summary>
public sealed class LimbTarget(Bone upper, Bone lower, Bone end)
{
    public Bone Upper { get; } = upper;

    public Bone Lower { get; } = lower;

    public Bone End { get; } = end;

    public Transform? Target { get; set; }

    public float PositionWeight { get; set; }

    /// <summary>Counts as far as the position does.</summary>
    public float RotationWeight { get; set; } = 1;

    /// <summary>Where the elbow or knee points.</summary>
    public Transform? BendGoal { get; set; }

    public float BendGoalWeight { get; set; }

    /// <summary>Metres by which it is longer than it was made, to reach as far as somebody with longer ones.</summary>
    public float ExtraLength { get; set; }
}
