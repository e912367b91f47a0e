using Mirevo.Engine.Packs;

namespace Mirevo.People.Moves;

/// <summary>What people of each gender can do in a kind of seat. A set that cannot be loaded stays null.</summary>
public sealed class AvatarAnimationSets(AvatarAnimationOverride avatarAnimationOverride, AssetReference male, AssetReference female)
{
    public AvatarAnimationOverride AvatarAnimationOverride { get; } = avatarAnimationOverride;

    public AvatarAnimationSet? MaleAnimationSet { get; private set; }

    public AvatarAnimationSet? FemaleAnimationSet { get; private set; }

    /// <summary>Also right for who is neither.</summary>
    public AvatarAnimationSet? For(Gender gender) => gender == Gender.Male ? MaleAnimationSet : FemaleAnimationSet;

    /// <summary>Better than nothing.</summary>
    public AvatarAnimationSet? ForOthers(Gender gender) => gender == Gender.Male ? FemaleAnimationSet : MaleAnimationSet;

    internal async Task LoadAnimationSetsFromReferences(ContentPacks packs)
    {
        var (his, hers) = (packs.Load<AvatarAnimationSet>(male), packs.Load<AvatarAnimationSet>(female));
        await Task.WhenAll(his.Completion, hers.Completion);
        (MaleAnimationSet, FemaleAnimationSet) = (his.Asset, hers.Asset);
        MVLogger.Log($"[AnimationManager] Animation Set {AvatarAnimationOverride} is now loaded and ready to use");
    }
}
