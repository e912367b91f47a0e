using System.Globalization;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace Mirevo.LocalServices.Tests;

/// <summary>Several people bring slides to one computer, which keeps its token.</summary>
public sealed class DocumentTests(RunningServer server) : IClassFixture<RunningServer>
{
    private const string Device = "test";

    /// <param name="account">Empty for a computer on which nobody has signed in yet.</param>
    /// <param name="saysGoodbye">A sign-out may be lost on its way.</param>
    [Theory]
    [InlineData("demo", true)]
    [InlineData("demo", false)]
    [InlineData("", true)]
    public async Task EachPersonHasTheirOwnSlides(string account, bool saysGoodbye)
    {
        string token = "", last = "";
        if (account.Length > 0)
        {
            var login = await server.SignIn(DemoData.Codes[2]);
            (token, last) = ($"{login["sessionToken"]}", $"{login["user"]}");
            await Bring($"{last} {saysGoodbye}.pdf", token);
            Assert.Contains($"sam {saysGoodbye}.pdf", await List(token));
        }
        for (int i = 0; i < 2; i++)
        {
            if (saysGoodbye && last.Length > 0)
                await Call(HttpMethod.Post, $"users/{last}/app-logout", token);
            var guest = await server.Post("users/createGuest", new { deviceType = "WINDOWS", uniqueHardwareID = Device, account });
            last = $"{guest["user"]}";
            Assert.Empty(await List(token));
            await Bring("guest.pdf", token);
            Assert.Equal(["guest.pdf"], await List(token));
        }
        await Call(HttpMethod.Post, $"users/{last}/app-logout", token);
        Assert.DoesNotContain("guest.pdf", await List(token));
    }

    [Fact]
    public async Task ThePageOfTheLastPersonIsNotThatOfTheNext()
    {
        string token = $"{(await server.SignIn(DemoData.Codes[0]))["sessionToken"]}";
        await Bring("robin.pdf", token);
        Assert.Contains("robin.pdf", await server.Client.GetStringAsync("documents/upload"));

        await Call(HttpMethod.Post, "users/robin/app-logout", token);

        Assert.DoesNotContain("robin.pdf", await server.Client.GetStringAsync("documents/upload"));
    }

    [Fact]
    public async Task WhoBringsTooLargeAFileReadsHowLargeItMayBe()
    {
        await List("");
        using var form = new MultipartFormDataContent { { new ByteArrayContent(new byte[100_000_001]), "file", "film.pdf" } };
        var reply = await server.Client.PostAsync("documents/upload", form);
        Assert.Contains("This file is too large. It may have 100 MB at most.", await reply.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task TheDateOfADocumentIsReadInEveryCountry()
    {
        var before = CultureInfo.DefaultThreadCurrentCulture;
        CultureInfo.DefaultThreadCurrentCulture = new CultureInfo("th-TH"); // Where other years are counted.
        try
        {
            await Bring("dated.pdf", "");
        }
        finally
        {
            CultureInfo.DefaultThreadCurrentCulture = before;
        }
        var documents = (await Call(HttpMethod.Get, "documents/v2", ""))!["data"]!.AsArray();
        string created = $"{documents.First(static document => $"{document!["name"]}" == "dated.pdf")!["created"]}";
        Assert.Equal(DateTime.UtcNow, DateTime.Parse(created, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal), TimeSpan.FromMinutes(1));
    }

    [Fact]
    public async Task TokensOfOlderVersionsAreStillGood()
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-services-").FullName;
        await using (var older = new SqliteConnection($"Data Source={Path.Combine(folder, "mirevo.db")};Pooling=False"))
        {
            older.Open();
            using var command = older.CreateCommand();
            command.CommandText = """
                CREATE TABLE Tokens (Token TEXT PRIMARY KEY, Account TEXT NOT NULL, User TEXT);
                INSERT INTO Tokens VALUES ('old', 'demo', 'sam');
                """;
            command.ExecuteNonQuery();
        }
        await using (var running = await LocalServer.Start(new LocalServerOptions { DataFolder = folder, ContentFolder = folder }))
        {
            using var client = new HttpClient { BaseAddress = new Uri($"{running.Address}/"), DefaultRequestHeaders = { { "apikey", "localhost" }, { "sessiontoken", "old" } } };
            Assert.NotNull(await client.GetFromJsonAsync<JsonNode>("documents/v2"));
        }
        SqliteConnection.ClearAllPools();
        Directory.Delete(folder, recursive: true);
    }

    private async Task<string[]> List(string token) =>
        [.. (await Call(HttpMethod.Get, "documents/v2", token))!["data"]!.AsArray().Select(static document => $"{document!["name"]}")];

    private async Task Bring(string name, string token)
    {
        await List(token); // The page is for whoever saw their list last.
        string word = Regex.Match(await server.Client.GetStringAsync("documents/upload"), "name=\"word\" value=\"(\\w+)\"").Groups[1].Value;
        using var form = new MultipartFormDataContent { { new StringContent(word), "word" }, { new ByteArrayContent("%PDF-1.7"u8.ToArray()), "file", name } };
        (await server.Client.PostAsync("documents/upload", form)).EnsureSuccessStatusCode();
    }

    private async Task<JsonNode?> Call(HttpMethod method, string path, string token)
    {
        using var request = new HttpRequestMessage(method, path) { Headers = { { "sessiontoken", token } } };
        var reply = await server.Client.SendAsync(request);
        reply.EnsureSuccessStatusCode();
        return await reply.Content.ReadFromJsonAsync<JsonNode>();
    }
}
