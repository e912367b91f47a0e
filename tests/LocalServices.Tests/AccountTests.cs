using System.Net;
using System.Net.Http.Json;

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
        using var stranger = new HttpClient { BaseAddress = server.Client.BaseAddress };
        Assert.Equal(HttpStatusCode.Unauthorized, (await stranger.GetAsync("courses")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await stranger.GetAsync("hello")).StatusCode);

        object wrongCode = new { code = "00000000", deviceType = "WINDOWS", uniqueHardwareID = "test" };
        var refused = await server.Client.PostAsJsonAsync("auth/app-login/code", wrongCode);
        Assert.Equal(HttpStatusCode.Forbidden, refused.StatusCode);
        var incomplete = await server.Client.PostAsJsonAsync("auth/app-login/code", new { deviceType = "WINDOWS" });
        Assert.Equal(HttpStatusCode.BadRequest, incomplete.StatusCode);

        using var request = new HttpRequestMessage(HttpMethod.Get, "courses") { Headers = { { "SessionToken", "made up" } } };
        Assert.Equal(HttpStatusCode.Unauthorized, (await server.Client.SendAsync(request)).StatusCode);
    }

    [Fact]
    public async Task AGuestOnAFreshDeviceIsLetIn()
    {
        var guest = await server.Post(
            "users/createGuest", new { deviceType = "WINDOWS", uniqueHardwareID = "fresh", account = "" });

        var profile = await server.Get($"users/{guest["user"]}/profile");
        Assert.Equal("Guest", (string?)profile["displayName"]);
    }

    [Fact]
    public async Task ANewcomerEnrolsAndJoinsTheClass()
    {
        var device = await server.SignIn(DemoData.Codes[1]);
        using var request = new HttpRequestMessage(HttpMethod.Get, "classes/interviews")
        {
            Headers = { { "sessiontoken", (string?)device["sessionToken"] } },
        };
        var found = await (await server.Client.SendAsync(request)).Content.ReadFromJsonAsync<ClassReply>();

        var enrolled = await server.Post(
            "users/enrol", new { key = found!.EnrolmentKey, name = "Noor", email = "noor@example.org" });
        var joined = await server.Post(
            "shortCodes/joinClass",
            new
            {
                code = DemoData.Codes[1],
                deviceType = "WINDOWS",
                uniqueHardwareID = "test",
                classLearner = (string?)enrolled["classLearnerID"],
                account = "demo",
            });

        Assert.Equal("Noor", (string?)joined["userName"]);
        Assert.Equal("Job interviews", (string?)joined["name"]);
    }

    private sealed record ClassReply(string EnrolmentKey);
}
