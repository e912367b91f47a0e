using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.LocalServices.Content;

/// <summary>The content folder as packs: one for each unit, and those that all units share.</summary>
internal sealed class PackShelf(string contentFolder, AuthoredContent content)
{
    private static readonly string[] _shared = ["rooms", "people"];

    private readonly FileSums _sums = new();

    // Large, and not what authors change while the server runs.
    private readonly Lazy<PackInfo[]> _sharedPacks = new(() =>
        [.. SharedFolders(contentFolder).Select(static folder => PackMaker.DescribePack(folder))]);

    private IEnumerable<string> Units
    {
        get
        {
            string units = Path.Combine(contentFolder, "units");
            return Directory.Exists(units) ? Directory.EnumerateDirectories(units).Order(StringComparer.Ordinal) : [];
        }
    }

    /// <summary>Units as they are right now: an author's change is there with the next question.</summary>
    public PackCatalogue Describe() => new() { Packs = [.. Units.Select(unit => content.Try(unit, () => PackMaker.DescribePack(unit, _sums))).OfType<PackInfo>(), .. _sharedPacks.Value] };

    /// <summary>Null if the pack has no such file.</summary>
    public string? Find(string pack, string path)
    {
        string? folder = Units.Concat(SharedFolders(contentFolder)).FirstOrDefault(folder => Path.GetFileName(folder) == pack);
        return folder is null ? null : Directory
            .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .FirstOrDefault(file => Path.GetRelativePath(folder, file).Replace('\\', '/') == path);
    }

    private static IEnumerable<string> SharedFolders(string contentFolder) =>
        _shared.Select(name => Path.Combine(contentFolder, name)).Where(Directory.Exists);
}
