using Mirevo.People;

namespace Mirevo.Avatars.Audience;

/// <summary>Raised while the learner presents: how that comes across, and with which share of the audience, 0 to 1.</summary>
public sealed record UserPerformanceEvent(Stances AudienceStance, float Coverage) : EventBase;

/// <summary>Lets some of an audience show how well the learner presents.</summary>
public sealed class AudienceReactionsManager(IEnumerable<LODAvatar> audience) : Component
{
    private readonly List<LODAvatar> _audience = [.. audience];

    /// <summary>What people do in each stance.</summary>
    public IReadOnlyList<AudienceReaction> AudienceReactions { get; init; } =
        [new(Stances.Engaged, "interested"), new(Stances.Unengaged, "bored")];

    /// <param name="coverage">Share of the audience, 0 to 1. Those among it who are busy go on with what they do.</param>
    public void ReceiveAudienceReaction(Stances audienceStance, float coverage)
    {
        string[] tags = [.. AudienceReactions.Where(reaction => reaction.Stance == audienceStance).Select(static reaction => reaction.AnimationTag)];
        _audience.Shuffle();
        foreach (var avatar in _audience.Take((int)(_audience.Count * coverage)))
        {
            if (tags.Length == 0 || avatar.CurrentStance != Stances.Neutral)
                continue;
            avatar.Animate(tags[Random.Shared.Next(tags.Length)], audienceStance);
            avatar.SetEmotionTo(audienceStance switch
            {
                Stances.Engaged => Emotions.Happy,
                Stances.Unengaged => Emotions.Indecision,
                _ => Emotions.NoChange,
            });
        }
    }

    protected override void OnCreate() => EventsManager.Subscribe<UserPerformanceEvent>(React);

    protected override void OnDestroy() => EventsManager.Unsubscribe<UserPerformanceEvent>(React);

    private void React(UserPerformanceEvent performance) => ReceiveAudienceReaction(performance.AudienceStance, performance.Coverage);

    public sealed record AudienceReaction(Stances Stance, string AnimationTag);
}
