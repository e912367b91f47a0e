using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.State;

/// <summary>A pool from which a <see cref="SelectorNode"/> draws.</summary>
public sealed record SelectionSet : DataRecord
{
    public List<TaggedValues> Values { get; init; } = [];

    /// <summary>Those that have at least one of the tags; all if none are given.</summary>
    public List<string> GetFiltered(string[]? tags) =>
        [.. Values.Where(value => tags is null || value.Tags.Exists(tags.Contains)).Select(static value => value.Key)];
}

public sealed record TaggedValues
{
    /// <summary>What is handed out.</summary>
    public required string Key { get; init; }

    public List<string> Tags { get; init; } = [];
}
