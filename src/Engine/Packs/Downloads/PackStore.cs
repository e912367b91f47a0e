using System.Collections.Concurrent;
using System.Security.Cryptography;
using Mirevo.Engine.Packs.Catalogues;
using Newtonsoft.Json;

namespace Mirevo.Engine.Packs.Downloads;

/// <summary>The packs that are kept on this computer. A pack counts once its folder has moved to its place.</summary>
internal sealed class PackStore
{
    private const string IndexFile = "index.json";

    private readonly string _kept;
    private readonly string _incoming;
    private readonly ConcurrentDictionary<string, PackInfo> _packs = [];

    public PackStore(string root)
    {
        _kept = Path.Combine(root, "kept");
        _incoming = Path.Combine(root, "incoming");
        try
        {
            MakeRoom(root);
            Directory.CreateDirectory(_kept);
            RecogniseAll();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Packs", $"{root} cannot be used: downloaded content is missing", error);
        }
    }

    public PackInfo? Find(string id) => _packs.GetValueOrDefault(id);

    public bool Has(PackInfo pack) => Find(pack.ID)?.Version == pack.Version;

    /// <summary>Where the files of a kept pack lie.</summary>
    public string FilesOf(PackInfo pack) => Path.Combine(FolderOf(_kept, pack), "files");

    /// <summary>Where a pack grows until it is whole. What an earlier attempt left is still there.</summary>
    public string IncomingFilesOf(PackInfo pack) => Path.Combine(FolderOf(_incoming, pack), "files");

    /// <summary>Brings a whole pack to its place and deletes older versions.</summary>
    public void Keep(PackInfo pack)
    {
        string incoming = FolderOf(_incoming, pack);
        string folder = FolderOf(_kept, pack);
        File.WriteAllText(Path.Combine(incoming, IndexFile), JsonConvert.SerializeObject(pack));
        Delete(folder);
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        PatientFile.MoveFolder(incoming, folder);
        _packs[pack.ID] = pack;
        Delete(PackPath.Below(_incoming, pack.ID));
        foreach (string version in Directory.EnumerateDirectories(PackPath.Below(_kept, pack.ID)))
        {
            if (version != folder)
                Delete(version);
        }
    }

    /// <summary>Deletes what has come of a pack that is not whole. An older version stays.</summary>
    public void GiveUp(string id) => Delete(PackPath.Below(_incoming, id));

    /// <summary>Ids of packs that are not whole.</summary>
    public string[] FindUnfinished() =>
        Directory.Exists(_incoming) ? [.. Directory.GetDirectories(_incoming).Select(static folder => Path.GetFileName(folder))] : [];

    public void Clear(string id)
    {
        _packs.TryRemove(id, out _);
        Delete(PackPath.Below(_kept, id));
        Delete(PackPath.Below(_incoming, id));
    }

    public void ClearAll()
    {
        _packs.Clear();
        Delete(_kept);
        Delete(_incoming);
    }

    private static string FolderOf(string root, PackInfo pack) => PackPath.Below(root, $"{pack.ID}/{pack.Version}");

    /// <summary>A file that bears the folder's name gets another one: nobody knows whose it is.</summary>
    private static void MakeRoom(string root)
    {
        if (!File.Exists(root))
            return;
        Log.Warning("Packs", $"{root} is a file where a folder has to be: it is kept as {root}.damaged");
        PatientFile.Move(root, $"{root}.damaged");
    }

    private static void Delete(string folder)
    {
        try
        {
            PatientFile.DeleteFolder(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Something still reads from it; the next start sorts it out.
            Log.Warning("Packs", $"{folder} could not be deleted: {error.Message}");
        }
    }

    private void RecogniseAll()
    {
        // After a crash two versions of a pack may lie here: the newer one counts.
        foreach (string version in Directory.EnumerateDirectories(_kept)
            .SelectMany(static folder => Directory.EnumerateDirectories(folder).OrderBy(Directory.GetLastWriteTimeUtc)))
        {
            Recognise(version);
        }
    }

    /// <summary>Takes up a pack from an earlier run, if all of it is still there.</summary>
    private void Recognise(string folder)
    {
        if (ReadIndex(folder) is { } pack && pack.Files.All(file => IsWhole(folder, file)))
            _packs[pack.ID] = pack;
        else
            Delete(folder);
    }

    private static PackInfo? ReadIndex(string folder)
    {
        try
        {
            var pack = JsonConvert.DeserializeObject<PackInfo>(PatientFile.ReadText(Path.Combine(folder, IndexFile)));
            pack?.Check();
            return pack;
        }
        catch (Exception error) when (error is IOException or JsonException or PackException)
        {
            Log.Warning("Packs", $"{folder} is no whole pack: {error.Message}");
            return null;
        }
    }

    /// <summary>The index is written last: only what is newer has to be read.</summary>
    private static bool IsWhole(string folder, PackFile file)
    {
        var found = new FileInfo(PackPath.Below(Path.Combine(folder, "files"), file.Path));
        return found.Exists && found.Length == file.Size
            && (found.LastWriteTimeUtc <= File.GetLastWriteTimeUtc(Path.Combine(folder, IndexFile)) || HashOf(found) == file.Hash);
    }

    private static string HashOf(FileInfo file)
    {
        using var content = file.OpenRead();
        return Convert.ToHexStringLower(SHA256.HashData(content));
    }
}
