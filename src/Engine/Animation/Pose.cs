namespace Mirevo.Engine.Animation;

/// <summary>The place of every bone in its parent.</summary>
public sealed class Pose(int bones)
{
    public Vector3[] Positions { get; } = new Vector3[bones];

    public Quaternion[] Rotations { get; } = new Quaternion[bones];

    public void CopyFrom(Pose other)
    {
        other.Positions.CopyTo(Positions, 0);
        other.Rotations.CopyTo(Rotations, 0);
    }
}
