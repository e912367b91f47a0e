using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Brings the head exactly to its place: the trunk leans and turns towards it, and becomes round where it is too long.
/// </summary>
internal sealed class SpineSolver
{
    /// <summary>Farthest bend between two bones of the trunk, in degrees.</summary>
    private const float MostBend = 32;

    /// <summary>Share of the trunk's lean that the pelvis takes.</summary>
    private const float PelvisShare = 0.35f;

    /// <summary>How much of what somebody crouches comes from leaning.</summary>
    private const float LeanShare = 0.2f;

    /// <summary>Metres that who sits rises before their back gets longer.</summary>
    private const float MostRise = 0.06f;

    private readonly Bone _hips;
    private readonly Bone[] _trunk;
    private readonly Bone _neck;
    private readonly Bone _head;

    /// <summary>From each bone of the trunk to the next one, while it rests.</summary>
    private readonly Vector3[] _ways;

    public SpineSolver(Skeleton skeleton)
    {
        _hips = skeleton["Hips"];
        _trunk = [skeleton["Spine"], skeleton["Chest"], skeleton["UpperChest"]];
        (_neck, _head) = (skeleton["Neck"], skeleton["Head"]);
        _ways = [_trunk[1].LocalPosition, _trunk[2].LocalPosition, _neck.LocalPosition];
    }

    /// <summary>Where the hips of somebody are who stands below their head.</summary>
    /// <param name="usual">Where the clips have them.</param>
    /// <param name="heading">Of the feet, in degrees.</param>
    public Placement StandBelow(Placement head, Placement usual, float heading)
    {
        heading += Angles.Difference(heading, head.Heading) * 0.3f;
        var turn = Angles.FromEuler(0, heading, 0);
        var trunk = _trunk[0].LocalPosition + _ways[0] + _ways[1] + _ways[2];
        var below = head.Position - Vector3.Transform(trunk + _head.LocalPosition, turn);
        // Who gets smaller does so with their knees, and leans ahead of the hips.
        float low = Math.Max(0, usual.Position.Y - below.Y);
        float high = trunk.Y - Math.Min(low, trunk.Y) * LeanShare;
        below -= Vector3.Transform(Vector3.UnitZ, turn) * MathF.Sqrt(trunk.Y * trunk.Y - high * high);
        below.Y = Math.Min(below.Y, usual.Position.Y) + low * LeanShare;
        return new Placement(below, turn);
    }

    /// <param name="handsTurn">Degrees that the hands turn the chest.</param>
    /// <param name="canRise">The hips may leave the seat a little.</param>
    public void Solve(Placement hips, Placement head, float handsTurn, bool canRise)
    {
        float facing = hips.Heading;
        float twist = Math.Clamp(Angles.Difference(facing, head.Heading) * 0.35f + handsTurn, -40, 40);
        var neck = Quaternion.Slerp(Angles.FromEuler(0, facing + twist, 0), head.Rotation, 0.45f);
        var end = head.Position - Vector3.Transform(_head.LocalPosition, neck);
        var lean = Quaternion.Identity;
        float bend = 0, length = 0;
        // The pelvis leans along, which moves what stands on it: the second time it fits.
        for (int i = 0; i < 3; i++)
        {
            _hips.LocalRotation = Quaternion.Slerp(Quaternion.Identity, lean, PelvisShare) * hips.Rotation;
            _hips.LocalPosition = hips.Position;
            var way = end - _trunk[0].BodyPosition;
            length = way.Length();
            bend = FindBend(length, twist);
            var straight = Vector3.Transform(Reach(bend, twist), Angles.FromEuler(0, facing, 0));
            lean = Rotations.Between(straight, way);
            float missing = length - straight.Length();
            if (canRise && missing > 0)
                hips = hips with { Position = hips.Position + Vector3.Normalize(way) * Math.Min(missing, MostRise / 3) };
        }
        Pose(lean * Angles.FromEuler(0, facing, 0), bend, twist, length);
        _neck.BodyRotation = neck;
        _head.BodyRotation = head.Rotation;
    }

    private void Pose(Quaternion lowest, float bend, float twist, float length)
    {
        var step = Angles.FromEuler(bend, twist / 3, 0);
        float stretch = Math.Max(1, length / Reach(bend, twist).Length());
        var rotation = lowest * Angles.FromEuler(0, twist / 3, 0);
        for (int i = 0; i < _trunk.Length; i++)
        {
            _trunk[i].BodyRotation = rotation;
            (i + 1 < _trunk.Length ? _trunk[i + 1] : _neck).LocalPosition = _ways[i] * stretch;
            rotation *= step;
        }
    }

    /// <summary>From the lowest bone of the trunk to the neck.</summary>
    private Vector3 Reach(float bend, float twist)
    {
        var step = Angles.FromEuler(bend, twist / 3, 0);
        var first = Angles.FromEuler(0, twist / 3, 0);
        return Vector3.Transform(_ways[0] + Vector3.Transform(_ways[1] + Vector3.Transform(_ways[2], step), step), first);
    }

    private float FindBend(float length, float twist)
    {
        float low = 0, high = MostBend;
        for (int i = 0; i < 12; i++)
        {
            float middle = (low + high) / 2;
            if (Reach(middle, twist).Length() > length)
                low = middle;
            else
                high = middle;
        }
        return low;
    }
}
