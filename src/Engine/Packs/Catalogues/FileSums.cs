using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Remembers the sum of each file for as long as its date and size stay the same.</summary>
public sealed class FileSums
{
    private readonly ConcurrentDictionary<string, (DateTime Date, PackFile File)> _known = [];

    internal PackFile Describe(string folder, string path)
    {
        var file = new FileInfo(Path.Combine(folder, path));
        if (_known.TryGetValue(file.FullName, out var known) && known.Date == file.LastWriteTimeUtc && known.File.Size == file.Length)
            return known.File;
        using var content = file.OpenRead();
        var described = new PackFile(path, file.Length, Convert.ToHexStringLower(SHA256.HashData(content)));
        _known[file.FullName] = (file.LastWriteTimeUtc, described);
        return described;
    }
}
