/*
 * Tests WebSource against a small HTTP server on the loopback address, which ServeAsync plays over
 * a bare TcpListener. The server hands out the fixture's authored folder, including a catalogue
 * that the constructor writes there. WebSource is set as the fixture's source, so that requests
 * for files are still recorded in Opened while the bytes come over the connection.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Engine.Packs.Downloads;

namespace Mirevo.Engine.Tests.Packs;

public sealed class WebSourceTests : IDisposable
{
    private readonly PackFixture _test = new();
    /// <summary>
    /// Port 0 lets the system choose a free one. The number is known only after Start, so the
    /// address is put together after that.
    /// </summary>
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);
    private readonly string _address;

    public WebSourceTests()
    {
        // The spaces and the # have to be escaped in the address; a bare # would cut the path off
        // as a fragment.
        _test.Write("unit/a long name, with #.txt", new string('x', 100_000));
        File.WriteAllText(Path.Combine(_test.Authored, PackCatalogue.FileName), PackMaker.Describe(_test.Authored).Write());
        _server.Start();
        _address = $"http://{_server.LocalEndpoint}/packs/";
    }

    public void Dispose()
    {
        _server.Dispose();
        _test.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task ACutConnectionIsTakenUpAgain(bool knowsRanges)
    {
        var serving = ServeAsync(knowsRanges);
        // Given without its last slash here and with it in the other test. Plain resolution of a
        // relative address would drop "packs" in this form.
        using var source = new WebSource(new Uri(_address.TrimEnd('/')));
        _test.Source = source;
        Assert.True(await _test.Packs.RefreshAsync());
        var download = _test.Packs.Download(new Engine.Packs.AssetReference("unit", "a long name, with #.txt"));
        await download.Completion;
        Assert.Equal((DownloadStatus.Succeeded, 1), (download.Status, download.Fraction));
        // One opening from the start and one after the break. Reading the catalogue is not
        // recorded. A server that ignores ranges sends the whole file again, and the download must
        // succeed all the same.
        Assert.Equal(2, _test.Opened.Count);
        Assert.False(serving.IsFaulted);
    }

    [Fact]
    public async Task NoServerIsNoCatalogue()
    {
        _server.Stop();
        using var source = new WebSource(new Uri(_address));
        _test.Source = source;
        Assert.False(await _test.Packs.RefreshAsync());
        Assert.Empty(_test.Packs.Catalogue.Packs);
    }

    /// <summary>Breaks off the first answer with the file half-way.</summary>
    private async Task ServeAsync(bool knowsRanges)
    {
        bool hasBroken = false;
        while (true)
        {
            using var connection = await _server.AcceptTcpClientAsync();
            await using var stream = connection.GetStream();
            using var request = new StreamReader(stream);
            // Turns "GET /packs/unit/a%20long... HTTP/1.1" into "unit/a long...". The split comes
            // before the unescaping, because the name itself has spaces.
            string path = Uri.UnescapeDataString((await request.ReadLineAsync())!.Split(' ')[1])["/packs/".Length..];
            int offset = 0;
            while (await request.ReadLineAsync() is { Length: > 0 } header)
            {
                // "Range: bytes=50000-" gives 50000. Without ranges the offset stays 0 and the
                // answer is a full 200.
                if (knowsRanges && header.StartsWith("Range: bytes=", StringComparison.Ordinal))
                    offset = int.Parse(header["Range: bytes=".Length..].TrimEnd('-'));
            }
            byte[] content = File.ReadAllBytes(Path.Combine(_test.Authored, path));
            string status = offset > 0 ? "206 Partial Content" : "200 OK";
            // The length promises the whole rest even when just 50,000 bytes follow, which is how
            // the client can tell that it was cut off.
            await stream.WriteAsync(Encoding.ASCII.GetBytes(
                $"HTTP/1.1 {status}\r\nContent-Length: {content.Length - offset}\r\nConnection: close\r\n\r\n"));
            bool breaks = !hasBroken && path.StartsWith("unit", StringComparison.Ordinal);
            await stream.WriteAsync(content.AsMemory(offset, breaks ? 50_000 : content.Length - offset));
            hasBroken |= breaks;
        }
    }
}
