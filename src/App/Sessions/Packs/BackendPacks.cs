using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.Sessions.Packs;

/// <summary>The packs that the backend offers. Its address is known only once the configuration is read, and may change.</summary>
public sealed class BackendPacks : IPackSource, IDisposable
{
    private string? _address;
    private WebSource? _source;

    private WebSource Source => _source ?? throw new PackException("no backend is known yet");

    public void ConnectTo(string? endpoint)
    {
        if (endpoint == _address || string.IsNullOrEmpty(endpoint))
            return;
        _address = endpoint;
        _source?.Dispose(); // A download that is on its way tries again with the new one.
        _source = new WebSource(new Uri($"{endpoint}/content"));
    }

    public Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token) => Source.ReadCatalogueAsync(token);

    public Task<Stream> OpenAsync(string path, long offset, CancellationToken token) =>
        Source.OpenAsync(path, offset, token);

    public void Dispose() => _source?.Dispose();
}
