namespace Mirevo.Avatars.Moves;

/// <summary>Clips that can be asked for by tag.</summary>
public sealed class AvatarAnimationSet(string name, IReadOnlyList<AvatarAnimation> animations)
{
    public string Name { get; } = name;

    public IReadOnlyList<AvatarAnimation> Animations { get; } = animations;

    /// <summary>Any of those that fit.</summary>
    /// <param name="exactMatch">One of the tags has to be this one; otherwise they may just contain it.</param>
    public AvatarAnimation? FindAnimation(string tag, Stances stance, bool exactMatch) => null;

    public AvatarAnimation? FindAnimationByTagAndGroups(string tag, string groups, Stances stance, bool exactMatch) => null;

    /// <summary>Any of exactly this stance.</summary>
    public AvatarAnimation? FindRandomAnimationOfStance(Stances stance, bool idleOnly) => null;
}
