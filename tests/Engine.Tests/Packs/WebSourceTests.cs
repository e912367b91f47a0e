using System.Net;
using System.Net.Sockets;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Engine.Packs.Downloads;

namespace Mirevo.Engine.Tests.Packs;

public sealed class WebSourceTests : IDisposable
{
    private readonly PackFixture _test = new();
    private readonly HttpListener _server = new();
    private readonly string _address;

    public WebSourceTests()
    {
        _test.Write("unit/a long name, with #.txt", new string('x', 100_000));
        File.WriteAllText(Path.Combine(_test.Authored, PackCatalogue.FileName), PackMaker.Describe(_test.Authored).Write());
        using (var socket = new TcpListener(IPAddress.Loopback, 0))
        {
            socket.Start();
            _address = $"http://127.0.0.1:{((IPEndPoint)socket.LocalEndpoint).Port}/packs/";
        }
        _server.Prefixes.Add(_address);
        _server.Start();
    }

    public void Dispose()
    {
        _server.Close();
        _test.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task ACutConnectionIsTakenUpAgain(bool knowsRanges)
    {
        var serving = ServeAsync(knowsRanges);
        using var source = new WebSource(new Uri(_address.TrimEnd('/')));
        _test.Source = source;
        Assert.True(await _test.Packs.RefreshAsync());
        var download = _test.Packs.Download(new Engine.Packs.AssetReference("unit", "a long name, with #.txt"));
        await download.Completion;
        Assert.Equal((DownloadStatus.Succeeded, 1), (download.Status, download.Fraction));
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
        while (_server.IsListening)
        {
            var context = await _server.GetContextAsync();
            string path = Uri.UnescapeDataString(context.Request.Url!.AbsolutePath)["/packs/".Length..];
            byte[] content = File.ReadAllBytes(Path.Combine(_test.Authored, path));
            int offset = 0;
            if (knowsRanges && context.Request.Headers["Range"] is { } range)
            {
                offset = int.Parse(range["bytes=".Length..].TrimEnd('-'));
                context.Response.StatusCode = 206;
            }
            context.Response.ContentLength64 = content.Length - offset;
            bool breaks = !hasBroken && path.StartsWith("unit", StringComparison.Ordinal);
            await context.Response.OutputStream.WriteAsync(content.AsMemory(offset, breaks ? 50_000 : content.Length - offset));
            if (breaks)
                context.Response.Abort();
            else
                context.Response.Close();
            hasBroken |= breaks;
        }
    }
}
