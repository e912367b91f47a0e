using Mirevo.Engine.Animation;
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Reads the movements of a model's bones.</summary>
internal static class ClipReader
{
    public static Clip Read(SharpGLTF.Schema2.Animation from, SkeletonData skeleton)
    {
        var turns = new List<(int Bone, Quaternion[] Keys)>();
        var moves = new List<(int Bone, Vector3[] Keys)>();
        foreach (var channel in from.Channels)
        {
            int bone = skeleton.IndexOf(channel.TargetNode.Name);
            if (bone >= 0 && channel.GetRotationSampler() is { } rotations)
                turns.Add((bone, KeysOf(rotations)));
            else if (bone >= 0 && channel.GetTranslationSampler() is { } translations)
                moves.Add((bone, KeysOf(translations)));
        }
        int moments = Math.Max(LongestOf(turns), LongestOf(moves));
        return new Clip(from.Name, from.Duration, skeleton.Count, Join(turns, moments, skeleton), Spread(moves, moments))
        {
            Loops = from.Extras?["loops"]?.GetValue<bool>() ?? false,
        };
    }

    /// <summary>All bones of each moment side by side.</summary>
    private static Quaternion[] Join(List<(int Bone, Quaternion[] Keys)> turns, int moments, SkeletonData skeleton)
    {
        var all = new Quaternion[moments * skeleton.Count];
        for (int moment = 0; moment < moments; moment++)
        {
            var pose = all.AsSpan(moment * skeleton.Count, skeleton.Count);
            skeleton.Rest.Rotations.CopyTo(pose);
            foreach (var (bone, keys) in turns)
                pose[bone] = Mirror.Rotation(At(keys, moment, moments));
        }
        return all;
    }

    private static BonePath[] Spread(List<(int Bone, Vector3[] Keys)> moves, int moments) =>
        [.. moves.Select(move => new BonePath(move.Bone,
            [.. Enumerable.Range(0, moments).Select(moment => Mirror.Point(At(move.Keys, moment, moments)))]))];

    private static T[] KeysOf<T>(IAnimationSampler<T> sampler) =>
        [.. sampler.GetLinearKeys().Select(static key => key.Value)];

    private static int LongestOf<T>(List<(int Bone, T[] Keys)> tracks) =>
        tracks.Select(static track => track.Keys.Length).DefaultIfEmpty(1).Max();

    /// <summary>A bone that rests has one key; all others share the same moments.</summary>
    private static T At<T>(T[] keys, int moment, int moments) => keys.Length switch
    {
        1 => keys[0],
        int count when count == moments => keys[moment],
        int count => throw new InvalidDataException($"a clip has {count} keys for one bone and {moments} for others"),
    };
}
