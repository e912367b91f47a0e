namespace Mirevo.Engine.Animation;

/// <summary>
/// One bone of a person in the scene. What is written here lasts until the clips move the person again: write it in
/// each frame's late update.
/// </summary>
public sealed class Bone
{
    private readonly Skeleton _skeleton;

    internal Bone(Skeleton skeleton, int index)
    {
        _skeleton = skeleton;
        Index = index;
    }

    public int Index { get; }

    public string Name => _skeleton.Data.Names[Index];

    public Bone? Parent => _skeleton.Data.Parents[Index] is >= 0 and var parent ? _skeleton.GetBone(parent) : null;

    public Vector3 LocalPosition
    {
        get => _skeleton.Pose.Positions[Index];
        set
        {
            _skeleton.Pose.Positions[Index] = value;
            _skeleton.MarkChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => _skeleton.Pose.Rotations[Index];
        set
        {
            _skeleton.Pose.Rotations[Index] = value;
            _skeleton.MarkChanged();
        }
    }

    /// <summary>Place in the person's own space: the origin between the feet, z to the front.</summary>
    public Vector3 BodyPosition => _skeleton.Placed.Positions[Index];

    public Quaternion BodyRotation
    {
        get => _skeleton.Placed.Rotations[Index];
        set => LocalRotation = Parent is { } parent
            ? Quaternion.Normalize(Quaternion.Conjugate(parent.BodyRotation) * value)
            : value;
    }

    /// <summary>Place in the world.</summary>
    public Vector3 Position => _skeleton.Transform.ToWorldPoint(BodyPosition);

    public Quaternion Rotation
    {
        get => Quaternion.Normalize(_skeleton.Transform.Rotation * BodyRotation);
        set => BodyRotation = Quaternion.Normalize(Quaternion.Conjugate(_skeleton.Transform.Rotation) * value);
    }

    public override string ToString() => $"bone \"{Name}\" of {_skeleton.Object}";
}
