namespace Mirevo.Engine.Input.Headsets;

/// <summary>Where something tracked is, seen from the place where tracking began.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Origin { get; } = new(Vector3.Zero, Quaternion.Identity);
}
