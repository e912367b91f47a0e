/*
 * Uploads slides the way a browser does and lists them the way the application does, to see that
 * each person gets only their own although the token stays the same. Bring and List do most of the
 * work: Bring asks for an invitation, opens it and posts a file to the page it leads to, and List
 * reads the names back with the token. The server is shared by the tests and keeps their slides,
 * so a list is compared as a whole only for people whose slides no other test adds to.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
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
        // An empty account starts with neither token nor user, so the first round below has nobody
        // to sign out.
        string token = "", last = "";
        if (account.Length > 0)
        {
            var login = await server.SignIn(DemoData.Codes[2]);
            (token, last) = ($"{login["sessionToken"]}", $"{login["user"]}");
            // The name differs between the two cases, "sam True.pdf" and "sam False.pdf", so a
            // slide left by one cannot satisfy the other.
            await Bring($"{last} {saysGoodbye}.pdf", token);
            Assert.Contains($"sam {saysGoodbye}.pdf", await List(token));
        }
        // The first guest must not see what sam left, and the second must not see what the first
        // left, even if no sign-out came in between.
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
        // Only the guest's slide is ruled out, as other tests upload with an empty token too and
        // their slides may be listed.
        Assert.DoesNotContain("guest.pdf", await List(token));
    }

    [Fact]
    public async Task ClassmatesOnOneComputerSeeOnlyTheirOwnSlides()
    {
        foreach (string name in new[] { "amina", "jonas" })
        {
            string token = await JoinClass(name);
            await Bring($"{name}.pdf", token); // The device keeps the token of the code.
            Assert.Equal([$"{name}.pdf"], await List(token));
        }
    }

    /// <summary>They close the application when it asks them something, so that the device keeps its token.</summary>
    [Fact]
    public async Task WhoeverDoesNotComeAfterAllTakesNothingFromOthers()
    {
        // This token is used to the end, whoever is on the device. Sam's slides stay behind it
        // when jonas merely joins, and give way only after sam has signed out and a guest has
        // come.
        string token = $"{(await server.SignIn(DemoData.Codes[2]))["sessionToken"]}";
        await Bring("still here.pdf", token);
        await JoinClass("jonas");
        Assert.Contains("still here.pdf", await List(token));

        await Call(HttpMethod.Post, "users/sam/app-logout", token);
        await server.Post("users/createGuest", new { deviceType = "WINDOWS", uniqueHardwareID = Device, account = "demo" });
        await Bring("guest.pdf", token);
        Assert.Equal(["guest.pdf"], await List(token));
    }

    [Fact]
    public async Task EachPersonHasAPageThatNobodyElseCanOpen()
    {
        string token = $"{(await server.SignIn(DemoData.Codes[0]))["sessionToken"]}";
        await Bring("robin.pdf", token);
        using var browser = new HttpClient();
        Assert.Equal(HttpStatusCode.Unauthorized, (await browser.GetAsync($"{server.Server.Address}/documents/upload")).StatusCode);

        string invitation = await Invite(token);
        // The client follows the redirect, and RequestMessage then holds the address where it
        // ended. That address can be opened again until robin signs out, while the invitation
        // works only once.
        var page = await browser.GetAsync(invitation);
        Assert.Contains("robin.pdf", await page.Content.ReadAsStringAsync());
        Assert.Equal(HttpStatusCode.Forbidden, (await browser.GetAsync(invitation)).StatusCode); // Others may have read it by now.

        // Somebody in another application.
        await Bring("kim.pdf", $"{(await server.SignIn(DemoData.Codes[4]))["sessionToken"]}");
        string own = await browser.GetStringAsync(page.RequestMessage!.RequestUri);
        Assert.Contains("robin.pdf", own);
        Assert.DoesNotContain("kim.pdf", own);

        await Call(HttpMethod.Post, "users/robin/app-logout", token);
        Assert.Equal(HttpStatusCode.Forbidden, (await browser.GetAsync(page.RequestMessage.RequestUri)).StatusCode);
    }

    [Fact]
    public async Task AFileIsCalledAsItWasOnItsComputer()
    {
        using var browser = new HttpClient();
        var page = await browser.GetAsync(await Invite(""));
        using var file = new ByteArrayContent("%PDF-1.7"u8.ToArray());
        // Browsers write a quotation mark in a file name as %22 and leave a lone percent sign
        // alone, so only the former may be decoded. The header is set by hand to keep exactly this
        // text. The space before the closing quotes is there because a raw string cannot end in a
        // quotation mark, and TrimEnd takes it away again.
        file.Headers.TryAddWithoutValidation("Content-Disposition", """form-data; name="file"; filename="100% %22sure%22.pdf" """.TrimEnd());
        using var form = new MultipartFormDataContent { file };
        await browser.PostAsync(page.RequestMessage!.RequestUri, form);
        Assert.Contains("100% \"sure\".pdf", await List(""));
    }

    [Fact]
    public async Task WhoBringsTooLargeAFileReadsHowLargeItMayBe()
    {
        // One byte above the limit. Upload returns the reply as it is, whereas Bring would throw
        // on a failure status before the message could be read.
        var reply = await Upload(new byte[100_000_001], "film.pdf", "");
        Assert.Contains("This file is too large. It may have 100 MB at most.", await reply.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task TheDateOfADocumentIsReadInEveryCountry()
    {
        var before = CultureInfo.DefaultThreadCurrentCulture;
        // Holds for all threads of the process without a culture of their own, so it has to be put
        // back even if the upload fails. The Thai calendar is 543 years ahead: a date written in
        // it would have 2543 for 2000 and miss the minute allowed below.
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
        // Without pooling the file is really closed when the connection is disposed, before the
        // server opens it.
        await using (var older = new SqliteConnection($"Data Source={Path.Combine(folder, "mirevo.db")};Pooling=False"))
        {
            older.Open();
            using var command = older.CreateCommand();
            // A token table with nothing but token, account and user, which the server has to
            // accept as it finds it.
            command.CommandText = """
                CREATE TABLE Tokens (Token TEXT PRIMARY KEY, Account TEXT NOT NULL, User TEXT);
                INSERT INTO Tokens VALUES ('old', 'demo', 'sam');
                """;
            command.ExecuteNonQuery();
        }
        await using (var running = await LocalServer.Start(new LocalServerOptions { DataFolder = folder, ContentFolder = folder }))
        {
            using var client = new HttpClient { BaseAddress = new Uri($"{running.Address}/"), DefaultRequestHeaders = { { "apikey", "localhost" }, { "sessiontoken", "old" } } };
            // Throws unless the status is a success, so a refused token fails here.
            Assert.NotNull(await client.GetFromJsonAsync<JsonNode>("documents/v2"));
        }
        // Pooled connections can keep the database open after the server has stopped, and Windows
        // does not delete open files.
        SqliteConnection.ClearAllPools();
        Directory.Delete(folder, recursive: true);
    }

    /// <returns>The token that came with the code.</returns>
    private async Task<string> JoinClass(string name)
    {
        // Entering the code only leads to the class; the request below says which learner it is,
        // "interviews-amina" for amina.
        string token = $"{(await server.SignIn(DemoData.Codes[1]))["sessionToken"]}";
        await server.Post(
            "shortCodes/joinClass",
            new { code = DemoData.Codes[1], deviceType = "WINDOWS", uniqueHardwareID = Device, classLearner = $"interviews-{name}" });
        return token;
    }

    private async Task<string[]> List(string token) =>
        [.. (await Call(HttpMethod.Get, "documents/v2", token))!["data"]!.AsArray().Select(static document => $"{document!["name"]}")];

    private async Task Bring(string name, string token) =>
        (await Upload("%PDF-1.7"u8.ToArray(), name, token)).EnsureSuccessStatusCode();

    private async Task<HttpResponseMessage> Upload(byte[] content, string name, string token)
    {
        using var browser = new HttpClient();
        // Opening the invitation uses it up, so the form goes to the address behind the redirect
        // and every upload needs a new invitation.
        var page = await browser.GetAsync(await Invite(token));
        using var form = new MultipartFormDataContent { { new ByteArrayContent(content), "file", name } };
        return await browser.PostAsync(page.RequestMessage!.RequestUri, form);
    }

    /// <returns>The address that the application gives to the browser.</returns>
    private async Task<string> Invite(string token) => $"{(await Call(HttpMethod.Get, "documents/upload", token))!["url"]}";

    /// <summary>
    /// Throws on any failure status and expects JSON in each reply, even to a sign-out. The result
    /// is null only where the reply is a literal null.
    /// </summary>
    private async Task<JsonNode?> Call(HttpMethod method, string path, string token)
    {
        using var request = new HttpRequestMessage(method, path) { Headers = { { "sessiontoken", token } } };
        var reply = await server.Client.SendAsync(request);
        reply.EnsureSuccessStatusCode();
        return await reply.Content.ReadFromJsonAsync<JsonNode>();
    }
}
