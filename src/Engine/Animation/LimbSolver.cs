namespace Mirevo.Engine.Animation;

/// <summary>Bends an arm or a leg so that its end is at a place, with the elbow or knee where people have it.</summary>
internal sealed class LimbSolver
{
    /// <summary>Nearer than this to its beginning, the end of a limb can't be: there is a body. In metres.</summary>
    private const float Nearest = 0.07f;

    /// <summary>Metres from the beginning of the limb within which its joint no longer follows each turn of the way.</summary>
    private const float Calm = 0.2f;

    private readonly LimbTarget _limb;
    private readonly Skeleton _skeleton;
    private readonly Bone _trunk;
    private readonly Bone _beforeEnd;
    private readonly Vector3 _upper;
    private readonly Vector3 _lower;

    /// <summary>Where the joint turns around, while the limb rests.</summary>
    private readonly Vector3 _hinge;

    /// <summary>A usual way from the beginning to the end, seen from the trunk, and where the joint points then.</summary>
    private readonly Vector3 _usualWay;
    private readonly Vector3 _usualJoint;

    private LimbSolver(Skeleton skeleton, LimbTarget limb, Bone trunk, Vector3 usualWay, Vector3 usualJoint, Vector3? restJoint)
    {
        (_skeleton, _limb, _trunk, _beforeEnd) = (skeleton, limb, trunk, limb.End.Parent!);
        _upper = limb.Lower.LocalPosition;
        _lower = limb.End.LocalPosition;
        if (_beforeEnd != limb.Lower)
            _lower += _beforeEnd.LocalPosition;
        _hinge = Vector3.Normalize(Vector3.Cross(restJoint ?? _upper, restJoint is null ? _lower : _upper + _lower));
        _usualWay = Vector3.Normalize(usualWay);
        _usualJoint = Vector3.Normalize(usualJoint - _usualWay * Vector3.Dot(usualJoint, _usualWay));
    }

    /// <summary>From the elbow to the wrist, while the arm rests.</summary>
    public Vector3 Lower => _lower;

    public float Length => _upper.Length() + _lower.Length() + _limb.ExtraLength;

    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public static LimbSolver OfLeg(Skeleton skeleton, LimbTarget leg, float side) =>
        new(skeleton, leg, skeleton["Hips"], new(side * 0.05f, -1, 0), new(side * 0.12f, 0, 1), Vector3.UnitZ);

    /// <summary>Only for a hand right behind the shoulder, where none can be, is it open where the elbow points.</summary>
    public static LimbSolver OfArm(Skeleton skeleton, LimbTarget arm, float side) =>
        new(skeleton, arm, skeleton["UpperChest"], new(side * -0.2f, -0.2f, 0.95f), new(side * 0.6f, -0.8f, 0), null);

    /// <summary>The end gets its place and its rotation.</summary>
    public void Solve(Placement end)
    {
        Reach(end.Position);
        _limb.End.BodyRotation = end.Rotation;
    }

    public void Reach(Vector3 place)
    {
        var start = _limb.Upper.BodyPosition;
        var way = place - start;
        float scale = Length / (Length - _limb.ExtraLength);
        float upper = _upper.Length() * scale, lower = _lower.Length() * scale;
        float near = Math.Max(Nearest, MathF.Abs(upper - lower) * 1.05f);
        float far = Math.Clamp(way.Length(), near, (upper + lower) * 0.999f);
        var trunk = _trunk.BodyRotation;
        way = Vector3.Normalize(way + Vector3.Transform(_usualWay, trunk) * Math.Max(0, Nearest - way.Length()));
        var joint = JointOf(place - start, way, trunk);
        float along = (upper * upper - lower * lower + far * far) / (2 * far);
        var middle = way * along + joint * MathF.Sqrt(Math.Max(0, upper * upper - along * along));
        var hinge = Vector3.Cross(joint, way);
        _limb.Upper.BodyRotation = Rotations.Between(_upper, _hinge, middle, hinge);
        _limb.Lower.BodyRotation = Rotations.Between(_lower, _hinge, way * far - middle, hinge);
        if (_limb.ExtraLength > 0)
            Lengthen(scale);
    }

    /// <summary>Where the elbow or knee points, at a right angle to the way.</summary>
    private Vector3 JointOf(Vector3 full, Vector3 way, Quaternion trunk)
    {
        var calm = Vector3.Transform(full, Quaternion.Conjugate(trunk)) + _usualWay * Math.Max(0, Calm - full.Length());
        var joint = Vector3.Transform(Vector3.Transform(_usualJoint, Rotations.Between(_usualWay, calm)), trunk);
        if (_limb is { BendGoal: { } goal, BendGoalWeight: > 0 })
        {
            var wanted = _skeleton.Transform.ToLocalPoint(goal.Position) - _limb.Upper.BodyPosition;
            wanted -= way * Vector3.Dot(wanted, way);
            if (wanted.Length() > 0.01f)
                joint = Vector3.Lerp(joint, Vector3.Normalize(wanted), _limb.BendGoalWeight);
        }
        return Vector3.Normalize(joint - way * Vector3.Dot(joint, way));
    }

    private void Lengthen(float scale)
    {
        _limb.Lower.LocalPosition *= scale;
        _limb.End.LocalPosition *= scale;
        if (_beforeEnd != _limb.Lower)
            _beforeEnd.LocalPosition *= scale;
    }
}
