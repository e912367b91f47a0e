using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>The index of a pack.</summary>
public sealed record PackInfo
{
    [JsonProperty("id", Required = Required.Always)]
    public required string ID { get; init; }

    /// <summary>Another one for each change of the content.</summary>
    [JsonProperty("version", Required = Required.Always)]
    public required string Version { get; init; }

    /// <summary>Ids of the packs that this one refers to.</summary>
    [JsonProperty("dependsOn")]
    public IReadOnlyList<string> DependsOn { get; init => field = Whole(value); } = [];

    [JsonProperty("files", Required = Required.Always)]
    public required IReadOnlyList<PackFile> Files { get; init => field = Whole(value); }

    /// <summary>A zip with all files, beside the catalogue. Without one they lie in a folder named like the pack.</summary>
    [JsonProperty("archive", NullValueHandling = NullValueHandling.Ignore)]
    public PackFile? Archive { get; init; }

    /// <summary>Bytes that a download takes.</summary>
    [JsonIgnore]
    public long DownloadSize => Archive?.Size ?? Files.Sum(static file => file.Size);

    /// <summary>Throws if a folder of this name cannot be a pack.</summary>
    public static void CheckName(string name)
    {
        if (!PackPath.IsName(name))
            throw new PackException($"\"{name}\" cannot name a pack: only a to z, digits, \"-\", \"_\" and \".\" can stand in it");
    }

    /// <summary>A list as somebody sent it, without its gaps.</summary>
    internal static IReadOnlyList<T> Whole<T>(IReadOnlyList<T>? sent) where T : class => [.. (sent ?? []).OfType<T>()];

    /// <summary>Throws if a name in here could lead out of the folders where packs are kept.</summary>
    internal void Check()
    {
        CheckName(ID);
        CheckName(Version);
        if (Files.Append(Archive).FirstOrDefault(static file => file is not null && !PackPath.IsInside(file.Path)) is { } outside)
            throw new PackException($"Pack \"{ID}\": \"{outside.Path}\" leads out of it.");
    }
}
