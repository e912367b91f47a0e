namespace Mirevo.Engine.Animation;

/// <summary>The bones of a model file, parents before their children. People of one file share it.</summary>
public sealed record SkeletonData
{
    public required string[] Names { get; init; }

    /// <summary>Index of each bone's parent; -1 at the top.</summary>
    public required int[] Parents { get; init; }

    public required Pose Rest { get; init; }

    public int Count => Names.Length;

    /// <returns>-1 if there is no such bone.</returns>
    public int IndexOf(string name) => Array.IndexOf(Names, name);
}
