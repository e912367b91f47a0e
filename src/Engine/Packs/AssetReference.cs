namespace Mirevo.Engine.Packs;

/// <summary>
/// A file in a pack, written like "interview:scripts/greeting.json", or without the pack's name within that pack.
/// </summary>
public readonly record struct AssetReference(string Pack, string Path)
{
    /// <summary>The default value refers to nothing.</summary>
    public bool IsValid => !string.IsNullOrEmpty(Pack) && !string.IsNullOrEmpty(Path);

    /// <param name="home">The pack that the text stands in.</param>
    public static AssetReference Parse(string text, string home = "") =>
        text.Split(':', 2) is [var pack, var path] ? new(pack, path) : new(home, text);

    public override string ToString() => $"{Pack}:{Path}";
}
