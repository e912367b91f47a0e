/*
 * Signs in to a running server over HTTP and checks who gets in, what they are told about
 * themselves and whom they may add to a class. One server serves the whole class of tests, so
 * learners enrolled by one test are still there for the next. The class tests follow one path: a
 * class code yields a token, the token opens the class and its enrolment key, and the key yields a
 * learner who can join. The token goes along in each request, so that one client can speak for
 * different people.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Tests;

public sealed class AccountTests(RunningServer server) : IClassFixture<RunningServer>
{
    [Theory]
    [InlineData(0, "joinClass", "Robin", "interviews-robin")]
    [InlineData(1, "preJoinClass", "", "")]
    [InlineData(2, "userLogin", "Sam", "")]
    [InlineData(3, "registerDevice", "", "")]
    public async Task EachCodeSignsInItsOwnWay(int code, string type, string name, string classLearner)
    {
        var login = await server.SignIn(DemoData.Codes[code]);

        // An empty expectation is strict: a property that is missing reads as null and fails, so
        // the reply must hold an empty string. Code 1, for example, leads to a class but to no
        // learner yet, hence preJoinClass with both names empty.
        Assert.Equal(type, (string?)login["type"]);
        Assert.Equal(name, (string?)login["userName"]);
        Assert.Equal(classLearner, (string?)login["classLearner"]);
        Assert.Equal("first-unit,second-unit", (string?)login["content"]);
        var settings = await server.Get($"devices/settings?token={login["sessionToken"]}");
        Assert.Equal(2, settings["content"]!.AsArray().Count);
    }

    [Fact]
    public async Task StrangersStayOutside()
    {
        // A plain client sends no headers of ours, so courses turns it away with 401 while hello
        // answers it.
        using var stranger = new HttpClient { BaseAddress = server.Client.BaseAddress };
        Assert.Equal(HttpStatusCode.Unauthorized, (await stranger.GetAsync("courses")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await stranger.GetAsync("hello")).StatusCode);

        // Complete but unknown gives 403, whereas a request without any code gives 400 below.
        object wrongCode = new { code = "00000000", deviceType = "WINDOWS", uniqueHardwareID = "test" };
        var refused = await server.Client.PostAsJsonAsync("auth/app-login/code", wrongCode);
        Assert.Equal(HttpStatusCode.Forbidden, refused.StatusCode);
        var incomplete = await server.Client.PostAsJsonAsync("auth/app-login/code", new { deviceType = "WINDOWS" });
        Assert.Equal(HttpStatusCode.BadRequest, incomplete.StatusCode);

        // The usual client does not help a token that was never given out. Header names ignore
        // case, so this is the same header that Send writes in small letters.
        using var request = new HttpRequestMessage(HttpMethod.Get, "courses") { Headers = { { "SessionToken", "made up" } } };
        Assert.Equal(HttpStatusCode.Unauthorized, (await server.Client.SendAsync(request)).StatusCode);
    }

    [Fact]
    public async Task AGuestOnAFreshDeviceIsLetIn()
    {
        var guest = await server.Post(
            "users/createGuest", new { deviceType = "WINDOWS", uniqueHardwareID = "fresh", account = "" });

        var profile = await server.Get($"users/{guest["user"]}/profile");
        Assert.Equal("", (string?)profile["displayName"]);
    }

    [Fact]
    public async Task ANewcomerJoinsTheClassAndWhatTheyBringIsTheirs()
    {
        // This token belongs to the class but to no learner, and is already enough to read the
        // enrolment key.
        string token = await EnterClassCode();
        var found = await (await Send(HttpMethod.Get, "classes/interviews", token)).Content.ReadFromJsonAsync<JsonNode>();
        string key = $"{found!["enrolmentKey"]}";
        string learner = await Enrol(key, "Noor", "noor@example.org");
        var joined = await Join(learner);
        Assert.Equal("Noor", (string?)joined["userName"]);
        Assert.Equal("Job interviews", (string?)joined["name"]);
        Assert.Equal(token, (string?)joined["sessionToken"]); // The device keeps that of the code.

        // Spaces around the name and the case of name and address do not matter, so the same
        // learner comes back. The next line shows that the address alone is not enough: another
        // name makes another learner.
        Assert.Equal(learner, await Enrol(key, "noor ", "Noor@example.org")); // They come back another day.
        Assert.NotEqual(learner, await Enrol(key, "Ali", "noor@example.org"));
    }

    [Fact]
    public async Task GuestsOfOlderVersionsAreNobodyWhomOthersCanBe()
    {
        string token = await EnterClassCode();
        var found = await (await Send(HttpMethod.Get, "classes/interviews", token)).Content.ReadFromJsonAsync<JsonNode>();
        string key = $"{found!["enrolmentKey"]}";
        await Enrol(key, "Guest", ""); // So they were kept.
        await Enrol(key, "Guest", "ann.guest@example.org");
        // Both guests are stored by now, so the restart has to deal with them. The token is used
        // again afterwards and must outlive it.
        await server.Restart();
        found = await (await Send(HttpMethod.Get, "classes/interviews", token)).Content.ReadFromJsonAsync<JsonNode>();
        // Exactly one may match, so no other test here may enrol somebody called Guest.
        var guest = Assert.Single(found!["classLearners"]!.AsArray(), static learner => $"{learner!["displayName"]}" == "Guest");
        Assert.Equal("ann.guest@example.org", $"{guest!["email"]}");
    }

    [Fact]
    public async Task NobodyBringsOthersIntoAClass()
    {
        string token = await EnterClassCode();
        Assert.Equal(HttpStatusCode.Forbidden, (await Add("sam", token)).StatusCode);

        // Once this guest exists on the device, the same token may add them, but still not sam.
        var guest = await server.Post("users/createGuest", new { deviceType = "WINDOWS", uniqueHardwareID = "test", account = "demo" });
        Assert.Equal(HttpStatusCode.OK, (await Add($"{guest["user"]}", token)).StatusCode);
        var found = await (await Send(HttpMethod.Get, "classes/interviews", token)).Content.ReadFromJsonAsync<JsonNode>();
        Assert.DoesNotContain(found!["classLearners"]!.AsArray(), static learner => $"{learner!["displayName"]}" == ""); // Nor takes a guest's place.
        Assert.Equal(HttpStatusCode.Forbidden, (await Add("sam", token)).StatusCode);
    }

    private async Task<string> EnterClassCode() => $"{(await server.SignIn(DemoData.Codes[1]))["sessionToken"]}";

    private async Task<string> Enrol(string key, string name, string email) =>
        $"{(await server.Post("users/enrol", new { key, name, email }))["classLearnerID"]}";

    private Task<JsonNode> Join(string classLearner) => server.Post(
        "shortCodes/joinClass",
        new { code = DemoData.Codes[1], deviceType = "WINDOWS", uniqueHardwareID = "test", classLearner, account = "demo" });

    private Task<HttpResponseMessage> Add(string user, string token) =>
        Send(HttpMethod.Post, "classes/interviews/classLearners", token, new { users = new[] { user } });

    /// <summary>
    /// Leaves the status unchecked, because several tests expect a refusal. Without a body there is
    /// no content at all.
    /// </summary>
    private Task<HttpResponseMessage> Send(HttpMethod method, string path, string token, object? body = null) =>
        server.Client.SendAsync(new HttpRequestMessage(method, path)
        {
            Headers = { { "sessiontoken", token } },
            Content = body is null ? null : JsonContent.Create(body),
        });
}
