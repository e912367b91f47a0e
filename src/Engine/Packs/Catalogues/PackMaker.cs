using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Makes packs from folders that authors edit. A folder's name is the pack's id.</summary>
public static class PackMaker
{
    /// <summary>What an author may add to a folder: {"dependsOn": ["other-pack"]}.</summary>
    private const string NotesFile = "pack.json";

    /// <summary>Describes each folder below this one as it is now; hidden files and folders are left out.</summary>
    public static PackCatalogue Describe(string root) => new()
    {
        Packs = [.. Directory.EnumerateDirectories(root).Where(IsVisible).Order(StringComparer.Ordinal).Select(static folder => DescribePack(folder))],
    };

    /// <summary>Describes one folder.</summary>
    /// <param name="sums">What is known of its files; whoever asks often keeps it.</param>
    public static PackInfo DescribePack(string folder, FileSums? sums = null)
    {
        sums ??= new FileSums();
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file).Replace(Path.DirectorySeparatorChar, '/'))
            .Where(static path => path.Split('/').All(IsVisible))
            .Order(StringComparer.Ordinal)
            .Select(path => sums.Describe(folder, path))
            .ToList();
        var pack = new PackInfo
        {
            ID = Path.GetFileName(folder),
            Version = VersionOf(files),
            DependsOn = ReadNotes(folder).DependsOn,
            Files = files,
        };
        pack.Check();
        return pack;
    }

    /// <summary>Writes a zip for each folder and the catalogue, ready to be put on a web server.</summary>
    public static PackCatalogue Write(string from, string to)
    {
        Directory.CreateDirectory(to);
        var catalogue = Describe(from);
        catalogue = catalogue with { Packs = [.. catalogue.Packs.Select(pack => Zip(pack, from, to))] };
        File.WriteAllText(Path.Combine(to, PackCatalogue.FileName), catalogue.Write());
        return catalogue;
    }

    private static string VersionOf(IEnumerable<PackFile> files)
    {
        string content = string.Join('\n', files.Select(static file => $"{file.Hash} {file.Path}"));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(content)))[..16];
    }

    private static PackNotes ReadNotes(string folder)
    {
        string path = Path.Combine(folder, NotesFile);
        try
        {
            return File.Exists(path) ? JsonConvert.DeserializeObject<PackNotes>(File.ReadAllText(path)) ?? new() : new();
        }
        catch (JsonException error)
        {
            throw new PackException($"{path}: {error.Message}", path, error);
        }
    }

    private static PackInfo Zip(PackInfo pack, string from, string to)
    {
        string name = $"{pack.ID}-{pack.Version}.zip";
        File.Delete(Path.Combine(to, name));
        using (var zip = ZipFile.Open(Path.Combine(to, name), ZipArchiveMode.Create))
        {
            foreach (var file in pack.Files)
                zip.CreateEntryFromFile(Path.Combine(from, pack.ID, file.Path), file.Path);
        }
        return pack with { Archive = new FileSums().Describe(to, name) };
    }

    private static bool IsVisible(string path) => !Path.GetFileName(path).StartsWith('.');

    private sealed record PackNotes
    {
        [JsonProperty("dependsOn")]
        public IReadOnlyList<string> DependsOn { get; init; } = [];
    }
}
