namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Where packs come from. The methods are called off the main thread.</summary>
public interface IPackSource
{
    /// <summary>A connection that brings nothing for so long is dead.</summary>
    TimeSpan Patience => TimeSpan.FromSeconds(30);

    Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token);

    /// <summary>A file beside the catalogue, from a byte on.</summary>
    Task<Stream> OpenAsync(string path, long offset, CancellationToken token);
}
