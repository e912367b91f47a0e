using Mirevo.Engine;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.People.Moves;

/// <summary>Clips that can be asked for by tag: a file in content/people/animations, or one that a unit brings.</summary>
public sealed record AvatarAnimationSet : DataRecord
{
    public IReadOnlyList<AvatarAnimation> Animations { get; init; } = [];

    /// <summary>What was found last, by whomever; null if nothing was.</summary>
    public static AvatarAnimation? LastUsedAnimation => SearchLog.Of(World.Current).Last;

    /// <summary>From 1 on, searches are logged, and from 2 on also what they choose from.</summary>
    public static int DebugLevel
    {
        get => SearchLog.Of(World.Current).Level;
        set => SearchLog.Of(World.Current).Level = value;
    }

    /// <summary>Any of those that fit.</summary>
    /// <param name="exactMatch">One of the tags has to be this one; otherwise they may just contain it.</param>
    public AvatarAnimation? FindAnimation(string tag, Stances stance, bool exactMatch) =>
        Pick($"tags {tag} and stance {stance}", one => one.HasTag(tag, exactMatch) && one.Fits(stance));

    public AvatarAnimation? FindAnimationByTagAndGroups(string tag, string groups, Stances stance, bool exactMatch) => Pick(
        $"tags {tag}, group {groups} and stance {stance}",
        one => one.HasTag(tag, exactMatch) && one.IsInGroups(groups, exactMatch) && one.Fits(stance));

    /// <summary>Any of exactly this stance.</summary>
    public AvatarAnimation? FindRandomAnimationOfStance(Stances stance, bool idleOnly) =>
        Pick($"stance {stance}", one => one.Stances.Contains(stance) && (one.IsIdle || !idleOnly));

    private AvatarAnimation? Pick(string wanted, Func<AvatarAnimation, bool> fits)
    {
        AvatarAnimation[] candidates = [.. Animations.Where(fits)];
        var picked = candidates.Length > 0 ? candidates[Random.Shared.Next(candidates.Length)] : null;
        SearchLog.Of(World.Current).Note(wanted, candidates, picked);
        return picked;
    }

    private sealed class SearchLog
    {
        public int Level { get; set; }

        public AvatarAnimation? Last { get; private set; }

        public static SearchLog Of(World world) => world.Services.Find<SearchLog>() ?? world.Services.Add(new SearchLog());

        public void Note(string wanted, AvatarAnimation[] candidates, AvatarAnimation? picked)
        {
            Last = picked;
            if (Level > 1)
                Log.Info("Avatars", $"{candidates.Length} candidates found matching criteria: {string.Join(' ', candidates.Select(static one => one.Clip))}");
            if (Level > 0)
                Log.Info("Avatars", picked is null
                    ? $"FAIL: Could not find an appropiate clip from {wanted}"
                    : $"Selected clip {picked.Clip} from {wanted}");
        }
    }
}
