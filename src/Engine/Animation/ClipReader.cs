/*
 * Turns each animation of a model into a Clip whose tracks all share one number of moments.
 * Channels find their bones by node name; rotations are laid over a table of rest poses, while
 * translations become one path per bone. Both pass through At, which repeats single keys and
 * rejects uneven tracks, and then through SkeletonReader.Mirrored.
 */
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Animation;

/// <summary>Reads the clips of a model file for the bones of one of its skins. Works on any thread.</summary>
public static class ClipReader
{
    /// <param name="progress">From 0 to 1 as clips get ready.</param>
    public static Clip[] Read(ModelRoot model, SkeletonData skeleton, IProgress<float>? progress = null)
    {
        var clips = new Clip[model.LogicalAnimations.Count];
        for (int i = 0; i < clips.Length; i++)
        {
            clips[i] = Read(model.LogicalAnimations[i], skeleton);
            progress?.Report((i + 1f) / clips.Length);
        }
        return clips;
    }

    private static Clip Read(SharpGLTF.Schema2.Animation source, SkeletonData skeleton)
    {
        var turns = new List<(int Bone, Quaternion[] Keys)>();
        var moves = new List<(int Bone, Vector3[] Keys)>();
        foreach (var channel in source.Channels)
        {
            int bone = skeleton.IndexOf(channel.TargetNode.Name);
            // Channels for nodes outside this skeleton are skipped.
            if (bone < 0)
                continue;
            if (channel.GetRotationSampler() is { } rotations)
                turns.Add((bone, Keys(rotations)));
            else if (channel.GetTranslationSampler() is { } translations)
                moves.Add((bone, Keys(translations)));
        }
        // The longest rotation track sets the count; translation tracks must match it or have a
        // single key.
        int moments = Math.Max(turns.Max(static track => track.Keys.Length), 1);

        // One row of bones per moment, filled with the rest pose so that bones without a track
        // keep it. With 50 bones, bone 2 at moment 3 is entry 152.
        var all = new Quaternion[moments * skeleton.Count];
        for (int i = 0; i < moments; i++)
            skeleton.Rest.Rotations.CopyTo(all, i * skeleton.Count);
        foreach (var (bone, keys) in turns)
        {
            for (int i = 0; i < moments; i++)
                all[i * skeleton.Count + bone] = SkeletonReader.Mirrored(At(keys, i, moments, source.Name));
        }
        BonePath[] paths = [.. moves.Select(track => new BonePath(track.Bone, [.. Enumerable.Range(0, moments)
            .Select(i => SkeletonReader.Mirrored(At(track.Keys, i, moments, source.Name)))]))];
        return new Clip(source.Name, source.Duration, skeleton.Count, all, paths)
        {
            Loops = source.Extras?["loops"]?.GetValue<bool>() ?? false,
        };
    }

    /// <summary>
    /// Only the values are kept, not their times, so a key's position in the array alone tells its
    /// moment.
    /// </summary>
    private static T[] Keys<T>(IAnimationSampler<T> sampler) => [.. sampler.GetLinearKeys().Select(static key => key.Value)];

    /// <summary>A still bone has a single key; all others share the same moments.</summary>
    private static T At<T>(T[] keys, int moment, int moments, string clip)
    {
        if (keys.Length == 1)
            return keys[0];
        if (keys.Length != moments)
            throw new InvalidDataException($"Clip \"{clip}\" has uneven keys: bake it at a fixed rate.");
        return keys[moment];
    }
}
