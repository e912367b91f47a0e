namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Packs in a local folder. Without a catalogue there, each folder below it is a pack as it is right now.</summary>
public sealed class FolderSource(string root) : IPackSource
{
    public async Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token)
    {
        string path = Path.Combine(root, PackCatalogue.FileName);
        return File.Exists(path)
            ? PackCatalogue.Read(await File.ReadAllTextAsync(path, token))
            : PackMaker.Describe(root);
    }

    public Task<Stream> OpenAsync(string path, long offset, CancellationToken token)
    {
        Stream file = File.OpenRead(PackPath.Below(root, path));
        file.Position = offset;
        return Task.FromResult(file);
    }
}
