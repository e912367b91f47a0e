using System.Net;

namespace Mirevo.LocalServices.Tests;

public sealed class ContentTests(RunningServer server) : IClassFixture<RunningServer>
{
    [Fact]
    public async Task UnitsAreOfferedAsTheyAreRightNow()
    {
        Assert.Equal(["first-unit", "second-unit"], await ReadPacks());
        server.WriteUnitFile("my-unit/notes/hello.txt", "Hello");
        Assert.Equal(["first-unit", "my-unit", "second-unit"], await ReadPacks());
        Assert.Equal("Hello", await server.Client.GetStringAsync("content/my-unit/notes/hello.txt"));
    }

    [Theory]
    [InlineData("content/first-unit/..%2F..%2F..%2Fmirevo.db")]
    [InlineData("content/units/first-unit")]
    [InlineData("content/missing/hello.txt")]
    public async Task NothingElseIsHandedOut(string path) =>
        Assert.Equal(HttpStatusCode.NotFound, (await server.Client.GetAsync(path)).StatusCode);

    private async Task<IEnumerable<string?>> ReadPacks() =>
        (await server.Get("content/catalogue.json"))["packs"]!.AsArray().Select(static pack => (string?)pack!["id"]);
}
