namespace Mirevo.Engine.Animation;

/// <summary>A movement of the whole body, stored as a pose for each of its evenly spaced moments.</summary>
public sealed class Clip
{
    private readonly int _bones;
    private readonly int _last;
    private readonly Quaternion[] _rotations;
    private readonly BonePath[] _paths;

    /// <param name="rotations">All bones of the first moment, then all of the second, and so on.</param>
    /// <param name="paths">The few bones that also move in their parent.</param>
    internal Clip(string name, float length, int bones, Quaternion[] rotations, BonePath[] paths)
    {
        Name = name;
        Length = length;
        _bones = bones;
        _last = rotations.Length / bones - 1;
        _rotations = rotations;
        _paths = paths;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>Begins again at its end, unless the one who plays it wants otherwise.</summary>
    public bool Loops { get; init; }

    /// <summary>Moves a pose some part of the way to that of the given time.</summary>
    internal void Blend(Pose pose, float time, float part, BoneMask? mask)
    {
        if (pose.Rotations.Length != _bones)
            throw new InvalidOperationException($"Clip \"{Name}\" moves {_bones} bones, not {pose.Rotations.Length}.");
        float moment = Length > 0 ? Math.Clamp(time / Length, 0, 1) * _last : 0;
        int before = (int)moment;
        int after = Math.Min(before + 1, _last);
        float between = moment - before;
        for (int i = 0; i < _bones; i++)
        {
            if (mask is not null && !mask[i])
                continue;
            var turned = Quaternion.Lerp(_rotations[before * _bones + i], _rotations[after * _bones + i], between);
            pose.Rotations[i] = part >= 1 ? turned : Quaternion.Lerp(pose.Rotations[i], turned, part);
        }
        foreach (var path in _paths)
        {
            if (mask is not null && !mask[path.Bone])
                continue;
            var place = Vector3.Lerp(path.Places[before], path.Places[after], between);
            pose.Positions[path.Bone] = Vector3.Lerp(pose.Positions[path.Bone], place, part);
        }
    }
}

/// <summary>Where a bone is in its parent, for each moment of a clip.</summary>
internal readonly record struct BonePath(int Bone, Vector3[] Places);
