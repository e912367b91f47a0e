/*
 * Checks which units, files and sheets the server hands out, and that a broken file costs its
 * author only that file. Files are written relative to the folder of the units, so "../" leads to
 * its neighbours. Tests of what is read while starting create a server of their own, write first
 * and initialise it afterwards; the others share one that is already running.
 */
using System.Net;
using System.Net.Http.Json;

namespace Mirevo.LocalServices.Tests;

public sealed class ContentTests(RunningServer server) : IClassFixture<RunningServer>
{
    [Fact]
    public async Task UnitsAreOfferedAsTheyAreRightNow()
    {
        // No other test may add a unit to the shared server, or this first list would be longer.
        // The second list is read without a restart.
        Assert.Equal(["first-unit", "second-unit"], await ReadPacks());
        server.WriteUnitFile("my-unit/notes/hello.txt", "Hello");
        Assert.Equal(["first-unit", "my-unit", "second-unit"], await ReadPacks());
        Assert.Equal("Hello", await server.Client.GetStringAsync("content/my-unit/notes/hello.txt"));
    }

    [Fact]
    public async Task ACommaTooManyIsForgivenAsInTheApplication()
    {
        await using var own = new RunningServer();
        // Strict JSON allows neither the comma before the brace nor the comment after it.
        own.WriteUnitFile("../customisations/mine.json", """{ "content": "first-unit", } // Mine.""");
        await own.InitializeAsync();
        Assert.DoesNotContain(own.Log, static line => line.Contains("left out", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("units/mine/unit.json", """{ "type": ] }""")]
    [InlineData("units/mine/unit.json", """{ "type": "Module", "type": "Module" }""")]
    [InlineData("units/mine/pack.json", "{")]
    [InlineData("units/Mine (copy)/unit.json", "{}")]
    [InlineData("customisations/mine.json", "[]")]
    public async Task WhatOneAuthorBreaksTakesNothingElseAway(string file, string text)
    {
        await using var own = new RunningServer();
        own.WriteUnitFile($"../{file}", text);
        await own.InitializeAsync();
        var packs = (await own.Get("content/catalogue.json"))["packs"]!.AsArray().Select(static pack => (string?)pack!["id"]);
        // Whether "mine" itself is listed is left open, since only its pack.json may be broken.
        // The other two must be there, in order.
        Assert.Equal(["first-unit", "second-unit"], packs.Where(static pack => pack != "mine"));
        // Exactly one line has to name the culprit. Case is ignored because one of the folders is
        // called "Mine (copy)".
        Assert.Single(own.Log, static line => line.Contains($"{Path.DirectorySeparatorChar}mine", StringComparison.OrdinalIgnoreCase) && line.Contains("left out", StringComparison.Ordinal));
        Assert.NotNull(await own.SignIn(DemoData.Codes[0]));
    }

    /// <summary>
    /// An escaped slash keeps the client from resolving the dots itself, so they reach the server
    /// as they are written.
    /// </summary>
    [Theory]
    [InlineData("content/first-unit/..%2F..%2F..%2Fmirevo.db")]
    [InlineData("content/units/first-unit")]
    [InlineData("content/missing/hello.txt")]
    public async Task NothingElseIsHandedOut(string path) =>
        Assert.Equal(HttpStatusCode.NotFound, (await server.Client.GetAsync(path)).StatusCode);

    [Fact]
    public async Task ASheetOfADocumentComesAsCommaSeparatedText()
    {
        server.WriteUnitFile("../voices/Meta.csv", "version\n1.0");
        // The comma parts folder and sheet: "voices,Meta" finds voices/Meta.csv.
        var reply = await server.Post("files", new { type = "spreadsheet", path = "voices,Meta" });
        Assert.Equal("version\n1.0", (string?)reply["data"]);
    }

    [Theory]
    [InlineData("units/first-unit,secret")]
    [InlineData("../content/voices,Meta")]
    [InlineData("voices,../../units/first-unit/secret")]
    [InlineData("..,secret")]
    [InlineData("voices,Missing")]
    [InlineData("voices")]
    public async Task SheetsLieInTheirOwnFolderOnly(string path)
    {
        server.WriteUnitFile("../voices/Meta.csv", "version\n1.0");
        // With secrets lying about, a path that gets out could find something, and 404 says more
        // than that nothing is there.
        server.WriteUnitFile("../units/first-unit/secret.csv", "secret");
        server.WriteUnitFile("../secret.csv", "secret");
        var reply = await server.Client.PostAsJsonAsync("files", new { type = "spreadsheet", path });
        Assert.Equal(HttpStatusCode.NotFound, reply.StatusCode);
    }

    private async Task<IEnumerable<string?>> ReadPacks() =>
        (await server.Get("content/catalogue.json"))["packs"]!.AsArray().Select(static pack => (string?)pack!["id"]);
}
