/*
 * Fetches the catalogue and the files beside it through one HTTP client. A stream from OpenAsync
 * starts at the wanted byte whether or not the server honours ranges, and the caller disposes it.
 */
using System.Net;
using System.Net.Http.Headers;
using Mirevo.Engine.Hosting;

namespace Mirevo.Engine.Packs.Catalogues;

/// <summary>Packs on a web server.</summary>
/// <param name="address">The folder of the catalogue.</param>
public sealed class WebSource(Uri address) : IPackSource, IDisposable
{
    /// <summary>
    /// The base address ends in one slash; without it a relative name would replace the address's
    /// last folder.
    /// </summary>
    private readonly HttpClient _client = new(WebAccess.MakeHandler())
    {
        BaseAddress = new Uri($"{address.AbsoluteUri.TrimEnd('/')}/"),
        Timeout = TimeSpan.FromSeconds(30), // Until the answer begins.
    };

    public async Task<PackCatalogue> ReadCatalogueAsync(CancellationToken token) =>
        PackCatalogue.Read(await _client.GetStringAsync(PackCatalogue.FileName, token));

    public async Task<Stream> OpenAsync(string path, long offset, CancellationToken token)
    {
        // Parts are escaped one by one so that the slashes stay: "a b/c#" becomes "a%20b/c%23".
        string escaped = string.Join('/', path.Split('/').Select(Uri.EscapeDataString));
        using var request = new HttpRequestMessage(HttpMethod.Get, escaped);
        if (offset > 0)
            request.Headers.Range = new RangeHeaderValue(offset, null);
        // Returns once the headers are in, so a large body is streamed, not buffered, and the
        // client's timeout no longer covers it.
        var response = await _client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, token);
        try
        {
            response.EnsureSuccessStatusCode();
            var content = await response.Content.ReadAsStreamAsync(token);
            if (response.StatusCode != HttpStatusCode.PartialContent)
                await content.SkipAsync(offset, token); // This server always begins at the first byte.
            return content;
        }
        catch
        {
            response.Dispose(); // Or its connection would stay open.
            throw;
        }
    }

    public void Dispose() => _client.Dispose();
}
