/*
 * Holds one flag per bone, which Clip.Blend reads to skip the bones a layer leaves alone. Masks
 * are built by name: each name switches a bone and everything below it on or off, and With returns
 * a new mask each time, so calls can be chained.
 */
namespace Mirevo.Engine.Animation;

/// <summary>The part of the body that a layer of clips moves.</summary>
public sealed class BoneMask
{
    private readonly SkeletonData _skeleton;
    private readonly bool[] _moved;

    private BoneMask(SkeletonData skeleton, bool[] moved)
    {
        _skeleton = skeleton;
        _moved = moved;
    }

    public bool this[int bone] => _moved[bone];

    public static BoneMask All(SkeletonData skeleton) =>
        new(skeleton, [.. skeleton.Names.Select(static _ => true)]);

    /// <summary>These bones and all below them, such as "LeftShoulder" for an arm with its hand.</summary>
    public static BoneMask Of(SkeletonData skeleton, params ReadOnlySpan<string> bones) =>
        new BoneMask(skeleton, new bool[skeleton.Count]).With(true, bones);

    public BoneMask Without(params ReadOnlySpan<string> bones) => With(false, bones);

    private BoneMask With(bool moved, ReadOnlySpan<string> bones)
    {
        var result = new BoneMask(_skeleton, [.. _moved]);
        foreach (string name in bones)
        {
            int top = _skeleton.IndexOf(name);
            if (top < 0)
                throw new ArgumentException($"There is no bone \"{name}\".");
            // Bones below the top one have higher indices, so the search can start there; flags
            // outside the branch stay as they were.
            for (int i = top; i < _skeleton.Count; i++)
                result._moved[i] = IsBelow(i, top) ? moved : result._moved[i];
        }
        return result;
    }

    private bool IsBelow(int bone, int top)
    {
        // Relies on parents coming before their children: climbing lowers the index until it meets
        // the top bone or passes it.
        while (bone > top)
            bone = _skeleton.Parents[bone];
        return bone == top;
    }
}
