/*
 * Compares requests of the client, the license manager and the reporting handler with the exact
 * text that a backend receives. The constructor launches the app, points it at a RecordingBackend
 * and signs in the guest "robin", whose name turns up in bodies and paths. A test then makes a
 * call and asks the recorder for the request by its method and path, which runs frames until it
 * has arrived. Names, order and empty members all count, so a renamed or moved member fails here.
 */
using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Backend;

/// <summary>What other people's backends rely on.</summary>
public sealed class WireTests : IDisposable
{
    private readonly TestApp _app = new("deploymentOption=localhost-class");
    private readonly RecordingBackend _backend;

    public WireTests()
    {
        _app.Launch();
        _app.RunFrame();
        // Made after the launch, as its constructor runs frames of the app until the server
        // listens, and then sets the endpoint and the key.
        _backend = new RecordingBackend(_app, "{}");
        UserProfileManager.Instance!.CreateGuestUserProfile("robin", "Robin");
    }

    private static IReporting Handler => ReportingManager.Handler;

    public void Dispose()
    {
        // The backend goes first, because it runs frames of the app until its server has stopped.
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void SigningInSendsNoTokenAndEverythingElseOneThatMayBeEmpty()
    {
        LicenseManager.Instance!.RedeemCode("47192001");
        var signIn = _backend.Get("POST /auth/app-login/code");
        // The recorder lists only headers that were sent. A missing token therefore looks
        // different from the empty "sessiontoken=" expected further down.
        Assert.Equal("apikey=key appBundleVersion=372", signIn.Headers);
        Assert.Equal(
            $$"""{"code":"47192001","deviceType":"WINDOWS","uniqueHardwareID":"{{AppSettings.DeviceID}}"}""", signIn.Body);

        APIHelper.Get<string>("courses", NetworkConnections.Service.Mirevo);
        Assert.Equal("apikey=key sessiontoken= appBundleVersion=372", _backend.Get("GET /courses").Headers);
    }

    [Fact]
    public void AnotherHostGetsNoKeyAndNoToken()
    {
        APIHelper.Get<string>("moved", NetworkConnections.Service.Mirevo);
        Assert.Equal("", _backend.Get("GET /elsewhere").Headers);
    }

    [Fact]
    public void AReplyInAnUnknownCharsetIsReadAllTheSame()
    {
        _backend.ContentType = "application/json; charset=klingon";
        Assert.Equal("{}", _backend.Finish(DirectCalls.Get("courses", RequestHeaders.Full())).Text);
    }

    [Fact]
    public void SessionsAndTheirStatesHaveAllMembersInOrder()
    {
        Handler.StartSession("m1", "u1", "a1", null);
        Assert.Equal(
            """{"user":"robin","module":"m1","deviceType":"WINDOWS","classLearner":"","assignment":"a1","unit":"u1","skipped":false}""",
            _backend.Get("POST /sessions").Body);

        // Sets the session that the checkpoint belongs to, whereas the skipped state names its
        // own, "s3". The two paths below tell them apart.
        Handler.ResumeSession("s9", null);
        Handler.Checkpoint("greeting", 30, "{}", null);
        Handler.UpdateSkippedSessionState(true, "s3", null);
        Assert.Equal("""{"snapshot":"{}","skipped":false}""", _backend.Get("POST /sessions/s9/state").Body);
        Assert.Equal("""{"snapshot":"","skipped":true}""", _backend.Get("POST /sessions/s3/state").Body);

        Handler.SignOut();
        Assert.Equal("", _backend.Get("POST /users/robin/app-logout").Body);
    }

    [Fact]
    public void MeasuresGoByTheNamesOfTheirCriteria()
    {
        ReportingManager.Post(Verbs.Measured, "pitch", new MeasuredEvent(2, new Dictionary<string, object>
        {
            ["EyeContactTime"] = new EyeContactMeasure([new GazeTime("Grace", 1.5f)]),
        }));

        // The measures travel as JSON inside a JSON string, where quotes arrive with a backslash.
        // These are taken out to compare readable text.
        Assert.Contains(
            """{"duration":2.0,"measures":{"EyeContactTime":{"timings":[{"Key":"Grace","Value":1.5}]}}}""",
            _backend.Get("POST /events/").Body.Replace("\\\"", "\"", StringComparison.Ordinal));
    }

    [Fact]
    public void EventsCarryTheirPayloadAsText()
    {
        Handler.ResumeSession("s9", null);
        Handler.PostEvent(Verbs.Rated, "survey1", """{"rating":5}""", null, null);

        string body = _backend.Get("POST /events/").Body;

        // The time differs from run to run, so the body is compared only before and after it.
        Assert.StartsWith("""{"deviceType":"WINDOWS","sessionID":"s9","events":[{"time":""", body, StringComparison.Ordinal);
        Assert.EndsWith(
            ""","verb":"rated","subject":"survey1","customisation":"","meta":"{\"rating\":5}","classLearner":"","result":0.0,"assignment":"","unit":""}]}""",
            body,
            StringComparison.Ordinal);
    }

    [Fact]
    public void TheClientKeepsNullsAndTheNamesInMaps()
    {
        // The member EndUserId is sent as "endUserId" and its null is written out, but the key
        // "EyeContact" is data and keeps its capital.
        var body = new Submission(null, new Dictionary<string, int> { ["EyeContact"] = 1 });
        APIHelper.Put<string>("submissions/7", body, NetworkConnections.Service.Mirevo);

        Assert.Equal("""{"endUserId":null,"meta":{"EyeContact":1}}""", _backend.Get("PUT /submissions/7").Body);
    }

    private sealed record Submission(string? EndUserId, Dictionary<string, int> Meta);
}
