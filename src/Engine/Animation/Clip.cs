using System.Runtime.InteropServices;

namespace Mirevo.Engine.Animation;

/// <summary>A rotation as files have it: each number times 32767.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct PackedRotation(short X, short Y, short Z, short W)
{
    private const float Unit = 1 / 32767f;

    public Quaternion Unpacked => new Quaternion(X, Y, Z, W) * Unit;

    /// <summary>A part of the way from this one to the next.</summary>
    public Quaternion To(PackedRotation next, float part) => Quaternion.Lerp(Unpacked, next.Unpacked, part);
}

/// <summary>A movement of the whole body, stored as poses at evenly spaced moments.</summary>
public sealed class Clip
{
    private readonly Quaternion[] _start;
    private readonly byte[] _turning;
    private readonly ReadOnlyMemory<PackedRotation> _turns;
    private readonly Vector3[] _places;

    /// <param name="start">Of every bone at the first moment. Most bones keep it.</param>
    /// <param name="turning">The bones that turn, in ascending order.</param>
    /// <param name="turns">Of all turning bones at the first moment, then at the second, and so on.</param>
    /// <param name="places">Where the topmost bone is at each moment.</param>
    internal Clip(Quaternion[] start, byte[] turning, ReadOnlyMemory<PackedRotation> turns, Vector3[] places) =>
        (_start, _turning, _turns, _places) = (start, turning, turns, places);

    public required string Name { get; init; }

    /// <summary>Seconds.</summary>
    public required float Length { get; init; }

    /// <summary>Begins again at its end, unless the one who plays it wants otherwise.</summary>
    public bool Loops { get; init; }

    /// <summary>Moves a pose some part of the way to that of the given time.</summary>
    internal void Blend(Pose pose, float time, float part, BoneMask? mask)
    {
        if (pose.Rotations.Length != _start.Length)
            throw new InvalidOperationException($"Clip \"{Name}\" moves {_start.Length} bones, not {pose.Rotations.Length}.");
        float moment = Length > 0 ? Math.Clamp(time / Length, 0, 1) * (_places.Length - 1) : 0;
        int before = (int)moment;
        int after = Math.Min(before + 1, _places.Length - 1);
        float between = moment - before;
        var from = _turns.Span.Slice(before * _turning.Length, _turning.Length);
        var to = _turns.Span.Slice(after * _turning.Length, _turning.Length);
        int next = 0;
        for (int i = 0; i < _start.Length; i++)
        {
            bool turns = next < _turning.Length && _turning[next] == i;
            int turning = turns ? next++ : 0;
            if (mask is not null && !mask[i])
                continue;
            var turned = turns ? from[turning].To(to[turning], between) : _start[i];
            pose.Rotations[i] = part >= 1 ? turned : Quaternion.Lerp(pose.Rotations[i], turned, part);
        }
        if (mask is null || mask[0])
            pose.Positions[0] = Vector3.Lerp(pose.Positions[0], Vector3.Lerp(_places[before], _places[after], between), part);
    }
}
