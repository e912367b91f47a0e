/*
 * Checks over HTTP what the server keeps from sessions and events, how faults are played, and
 * which requests it refuses. The tests share one RunningServer, and with it the data folder, the
 * log and the list of faults, so what one test leaves behind is there for the next. StartSession
 * opens the sessions that the other calls refer to.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Http.Json;

namespace Mirevo.LocalServices.Tests;

public sealed class ReportTests(RunningServer server) : IClassFixture<RunningServer>
{
    [Fact]
    public async Task TheNewestSnapshotOfEachUnitComesBackWithTheProfileAfterARestart()
    {
        // Two sessions of the same unit, each with a real snapshot followed by a skipped, empty
        // one. The skipped one must not replace what came before it.
        foreach (string snapshot in new[] { "first", "second" })
        {
            string id = await StartSession("first-unit");
            await server.Post($"sessions/{id}/state", new { snapshot, skipped = false });
            await server.Post($"sessions/{id}/state", new { snapshot = "", skipped = true });
            // Sets the starts of the two sessions apart, as the test depends on which is the
            // newer.
            await Task.Delay(2);
        }
        // This session never sends a state, so its unit must add nothing to the profile.
        await StartSession("second-unit");

        // From here on, the profile can only come from what was written to the data folder.
        await server.Restart();

        var profile = await server.Get("users/sam/profile");
        Assert.Equal(["second"], profile["sessions"]!.AsArray().Select(static item => (string?)item));
    }

    [Fact]
    public async Task EventsAreFiledUnderTheirSessionOnly()
    {
        object Batch(string session) => new
        {
            deviceType = "WINDOWS",
            sessionID = session,
            events = new[] { new { time = 1, verb = "passed", subject = "greeting", meta = "{}", result = 0 } },
        };

        // A started session and an empty session ID are both accepted, while an unknown ID is
        // answered with 404. Two lines in the log therefore show that the refused batch left none.
        // The count also relies on no other test here sending this event.
        await server.Post("events/", Batch(await StartSession("first-unit")));
        await server.Post("events/", Batch(""));

        Assert.Equal(HttpStatusCode.NotFound, (await server.Client.PostAsJsonAsync("events/", Batch("foreign"))).StatusCode);
        Assert.Equal(2, server.Log.Count(static line => line.EndsWith("passed", StringComparison.Ordinal)));
    }

    [Fact]
    public async Task FaultsStrikeTheNextCallsOfTheirPathOnly()
    {
        // The first fault lasts for two calls. The calls to the other path in between do not use
        // it up: the second call to the courses still fails, and the third gets past it.
        server.Server.Faults.Add(new Fault { Path = "/courses", Status = 503, Calls = 2 });
        server.Server.Faults.Add(new Fault { Path = "/hello", Cut = true });

        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await server.Client.GetAsync("courses")).StatusCode);
        // A cut connection gives no status at all, so the client throws. Without a number of
        // calls, the fault strikes once.
        await Assert.ThrowsAsync<HttpRequestException>(() => server.Client.GetAsync("hello"));
        Assert.Equal(HttpStatusCode.OK, (await server.Client.GetAsync("hello")).StatusCode);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await server.Client.GetAsync("courses")).StatusCode);
        Assert.NotEqual(HttpStatusCode.ServiceUnavailable, (await server.Client.GetAsync("courses")).StatusCode);
    }

    [Theory]
    [InlineData("POST", "events", """{"deviceType":"WINDOWS","events":[null]}""", HttpStatusCode.BadRequest)]
    [InlineData("POST", "events", """{"deviceType":"WINDOWS","events":null}""", HttpStatusCode.BadRequest)]
    [InlineData("POST", "users/sam/profile", """{"completedOnboarding":true,"agreements":[null]}""", HttpStatusCode.BadRequest)]
    [InlineData("GET", "customisations?filters=%7Bbroken", "", HttpStatusCode.BadRequest)]
    [InlineData("GET", "customisations?filters=%5B1%5D", "", HttpStatusCode.BadRequest)]
    [InlineData("GET", "customisations?filters=%7B%22id%22%3A%7B%22val%22%3A%5B1%5D%7D%7D", "", HttpStatusCode.BadRequest)]
    [InlineData("POST", "faults", """{"path":"/hello","status":500}""", HttpStatusCode.NotFound)]
    public async Task WhatMakesNoSenseIsRefused(string method, string path, string body, HttpStatusCode expected)
    {
        using var request = new HttpRequestMessage(new HttpMethod(method), path);
        // The rows that use GET have an empty body and are sent without content.
        if (body != "")
            request.Content = new StringContent(body, new MediaTypeHeaderValue("application/json"));
        Assert.Equal(expected, (await server.Client.SendAsync(request)).StatusCode);
    }

    [Theory]
    [InlineData("127.0.0.1", HttpStatusCode.OK)]
    [InlineData("localhost:80", HttpStatusCode.OK)]
    [InlineData("pages.example.org", HttpStatusCode.BadRequest)]
    public async Task OnlyThisMachineIsItsHost(string host, HttpStatusCode expected)
    {
        // Only the header changes. The connection still goes to the address of the test server, so
        // the refusal depends on the name alone.
        using var request = new HttpRequestMessage(HttpMethod.Get, "hello") { Headers = { Host = host } };
        Assert.Equal(expected, (await server.Client.SendAsync(request)).StatusCode);
    }

    /// <summary>
    /// Post throws if the server refuses, so a test that goes on has a valid ID.
    /// </summary>
    private async Task<string> StartSession(string module)
    {
        var reply = await server.Post(
            "sessions",
            new { user = "sam", module, deviceType = "WINDOWS", classLearner = "", assignment = "", unit = "", skipped = false });
        return (string)reply["sessionID"]!;
    }
}
