namespace Mirevo.Core.Launching;

/// <summary>What the application was started with.</summary>
public sealed record LaunchContext
{
    /// <summary>The process arguments, without the program.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>What the launcher of a headset hands over, by name; a desktop has none.</summary>
    public IReadOnlyDictionary<string, string> Extras { get; init; } = new Dictionary<string, string>();
}
