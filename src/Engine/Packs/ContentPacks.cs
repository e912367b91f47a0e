using Mirevo.Engine.Packs.Assets;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Engine.Packs.Downloads;
using Newtonsoft.Json;

namespace Mirevo.Engine.Packs;

/// <summary>Content that comes in packs: what a source offers, what is kept here, and the assets in it.</summary>
public sealed class ContentPacks
{
    private readonly IPackSource _source;
    private readonly PackStore _store;
    private readonly PackFetcher _fetcher;
    private readonly Dictionary<string, string> _mounted = [];

    /// <param name="folder">Where downloaded packs are kept.</param>
    public ContentPacks(string folder, IPackSource source)
    {
        _source = source;
        _store = new PackStore(folder);
        _fetcher = new PackFetcher(source, _store);
        Assets = new AssetLibrary(PathOf);
    }

    /// <summary>What the source offers; empty until it was asked.</summary>
    public PackCatalogue Catalogue { get; private set; } = new() { Packs = [] };

    /// <summary>The kinds of assets that can be loaded.</summary>
    public AssetLibrary Assets { get; }

    /// <summary>Asks the source what there is. Without an answer the old catalogue stays, and this gives false.</summary>
    public async Task<bool> RefreshAsync(CancellationToken token = default)
    {
        try
        {
            Catalogue = await Task.Run(() => _source.ReadCatalogueAsync(token), token);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or HttpRequestException
            or JsonException or PackException or OperationCanceledException)
        {
            Log.Warning("Packs", $"The catalogue cannot be read: {error.Message}");
            return false;
        }
    }

    /// <summary>Makes a folder a pack that is always here, such as the content that comes with the program.</summary>
    public void Mount(string id, string folder) => _mounted[id] = folder;

    /// <summary>Some version of it is on this computer, not always the newest.</summary>
    public bool IsHere(string id) => _mounted.ContainsKey(id) || _store.Find(id) is not null;

    /// <summary>
    /// Bytes to download until the assets and all they depend on are here in their newest version: 0 when they are.
    /// Null when neither the catalogue nor this computer knows one of the packs.
    /// </summary>
    public long? DownloadSizeOf(params IEnumerable<AssetReference> references) =>
        FindMissing(references, out var missing) is null ? missing.Sum(static pack => pack.DownloadSize) : null;

    /// <summary>Brings the packs of these assets here, with all that they depend on.</summary>
    public PackDownload Download(params IEnumerable<AssetReference> references) =>
        FindMissing(references, out var missing) is { } unknown
            ? new PackDownload($"there is no pack \"{unknown}\"")
            : new PackDownload(_fetcher, missing);

    /// <summary>Loads an asset that is here. Who else uses it shares the same object.</summary>
    public AssetLoad<T> Load<T>(AssetReference reference) where T : class =>
        new(reference, progress => Assets.LoadAsync<T>(reference, progress));

    /// <summary>Loads a record whose object nobody else has; what it refers to is shared.</summary>
    public AssetLoad<T> LoadNew<T>(AssetReference reference) where T : DataRecord =>
        new(reference, _ => Task.Run(() => (T)Assets.Records.GetNew(reference, typeof(T))));

    /// <summary>Deletes one pack from this computer. What is loaded stays usable.</summary>
    public Task ClearAsync(string id) => Task.Run(() => _store.Clear(id));

    public Task ClearAllAsync() => Task.Run(_store.ClearAll);

    /// <summary>Makes room on a full disk: downloads that were cut off have to begin anew.</summary>
    public Task GiveUpUnfinishedAsync() => Task.Run(_fetcher.GiveUpUnfinished);

    /// <returns>The id of a pack that nobody knows.</returns>
    private string? FindMissing(IEnumerable<AssetReference> references, out List<PackInfo> missing)
    {
        var found = missing = [];
        var seen = new HashSet<string>(_mounted.Keys);
        return references.Select(reference => Visit(reference.Pack)).FirstOrDefault(static unknown => unknown is not null);

        string? Visit(string id)
        {
            if (!seen.Add(id))
                return null;
            if ((Catalogue.Find(id) ?? _store.Find(id)) is not { } pack)
                return id;
            string? unknown = pack.DependsOn.Select(Visit).FirstOrDefault(static unknown => unknown is not null);
            if (!_store.Has(pack))
                found.Add(pack);
            return unknown;
        }
    }

    private string PathOf(AssetReference reference)
    {
        string? folder = _mounted.GetValueOrDefault(reference.Pack)
            ?? (_store.Find(reference.Pack) is { } pack ? _store.FilesOf(pack) : null);
        return folder is null
            ? throw new PackException($"{reference}: this pack is not here")
            : PackPath.Below(folder, reference.Path);
    }
}
