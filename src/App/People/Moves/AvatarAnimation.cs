using Newtonsoft.Json;

namespace Mirevo.People.Moves;

/// <summary>A clip that directions ask for by tag, and the stances that it belongs to.</summary>
public sealed record AvatarAnimation
{
    public const string Wait = "Wait";
    public const string Idle = "Idle";
    public const string Nod = "Nod";

    /// <summary>Everybody's file has its own cut of it under this name.</summary>
    public required string Clip { get; init; }

    /// <summary><see cref="People.Stances.Any"/> fits every stance.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public IReadOnlyList<Stances> Stances { get; init; } = [People.Stances.Any];

    /// <summary>Separated by commas, without blanks.</summary>
    public string Tags { get; init; } = "";

    /// <summary>Begins anywhere, so that nobody breathes in step.</summary>
    [JsonProperty("idle")]
    public bool IsIdle { get; init; }

    /// <summary>How far the head may leave the clip to look at something, 0 to 1.</summary>
    public float IKStrength { get; init; } = 1;

    /// <summary>Separated by commas; audiences choose by them.</summary>
    public string Groups { get; init; } = "";

    /// <param name="exactMatch">One of the tags has to be this one; otherwise they may just contain it.</param>
    public bool HasTag(string tag, bool exactMatch) => exactMatch
        ? Tags.Split(',').Contains(tag, StringComparer.OrdinalIgnoreCase)
        : Tags.Contains(tag, StringComparison.OrdinalIgnoreCase);

    /// <param name="exactMatch">It has to be in all of the groups; otherwise one is enough.</param>
    public bool IsInGroups(string groups, bool exactMatch)
    {
        string[] own = SplitGroups(Groups), wanted = SplitGroups(groups);
        bool IsOwn(string group) => own.Contains(group, StringComparer.OrdinalIgnoreCase);
        return Groups != "" && (exactMatch ? wanted.All(IsOwn) : wanted.Any(IsOwn));
    }

    public bool Fits(Stances stance) =>
        stance is People.Stances.NoChange or People.Stances.Any || Stances.Contains(stance) || Stances.Contains(People.Stances.Any);

    private static string[] SplitGroups(string groups) => groups.Split(',', StringSplitOptions.TrimEntries);
}
