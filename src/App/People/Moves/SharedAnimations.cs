using Mirevo.Engine;
using Mirevo.Engine.Packs;

namespace Mirevo.People.Moves;

/// <summary>The clips of all people, for those whose own set lacks what is asked for, and for special seats.</summary>
public sealed class SharedAnimations(ContentPacks packs)
{
    private static readonly AssetReference _people = new("people", "animations/people.json");
    private static readonly AssetReference _dentist = new("people", "animations/dentist.json");

    private static readonly AssetReference _audience = new("people", "animations/audience.json");

    private Task? _loading;

    public static SharedAnimations Current => World.Current.Services.Get<SharedAnimations>();

    public IReadOnlyList<AvatarAnimationSets> AnimationSets { get; } =
    [
        new(AvatarAnimationOverride.Default, _people, _people),
        new(AvatarAnimationOverride.Dentist, _dentist, _dentist),
    ];

    /// <summary>Null until it is loaded.</summary>
    public AvatarAnimationSet? AudienceAnimationSet { get; private set; }

    public AvatarAnimationSets Get(AvatarAnimationOverride kind) => AnimationSets.First(sets => sets.AvatarAnimationOverride == kind);

    /// <summary>Loads them once, for all who ask. A set that is missing is logged, and nobody waits for it.</summary>
    public Task EnsureFallbackAnimationSetsLoadedAsync() =>
        _loading ??= Task.WhenAll([LoadAudienceAsync(), .. AnimationSets.Select(sets => sets.LoadAnimationSetsFromReferences(packs))]);

    private async Task LoadAudienceAsync()
    {
        var load = packs.Load<AvatarAnimationSet>(_audience);
        await load.Completion;
        AudienceAnimationSet = load.Asset;
    }
}
