namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Where packs come from. Both methods are called off the main thread.</summary>
public interface IPackSource
{
    Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token);

    /// <summary>A file beside the catalogue, from a byte on.</summary>
    Task<Stream> OpenAsync(string path, long offset, CancellationToken token);
}
