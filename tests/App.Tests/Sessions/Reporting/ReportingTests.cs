/*
 * Drives the reporting handler inside a launched test application and judges it by what the
 * backend and the application log. The constructor launches the application and runs a frame
 * before it attaches the backend. A test then reports something, lets time pass with Run and waits
 * for the outcome with RunUntil. Faults make chosen paths of the backend slow, failing or
 * unreadable. Where the application ends, the order is Restart, Launch, Connect, after which
 * stored reports can leave. Start and Finish turn callbacks into a plain result.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Backend.Client;
using Mirevo.LocalServices;
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions.Reporting;

public sealed class ReportingTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public ReportingTests()
    {
        _app.Launch();
        _app.RunFrame();
        _backend = new TestBackend(_app);
    }

    /// <summary>
    /// Read at each use instead of being kept in a field, so that after a restart the tests talk to
    /// the handler registered by then.
    /// </summary>
    private static IReporting Handler => ReportingManager.Handler;

    /// <summary>
    /// The backend goes first because it was built on the application.
    /// </summary>
    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void TwelveEventsLeaveInTwoBatchesThreeSecondsApart()
    {
        Assert.True(Start("talk"));
        for (int i = 0; i < 12; i++)
            Handler.PostEvent(Verbs.Rated, $"question {i}", """{"rating":5}""", null, null);

        // Batches takes the last word but one of each "ProcessQueue" log entry as a number. A new
        // wording of that entry must keep the count there, or int.Parse throws.
        _app.RunUntil(() => Batches().Count > 0);
        double sent = _app.World.Clock.Time;
        _app.RunUntil(static () => MVLogger.GetAllLogs()[^1].Message.EndsWith("status: Ok", StringComparison.Ordinal));
        // Waiting for the reply has used up some time, so only the rest up to 2.9 seconds after
        // the first batch is run. With the 0.2 seconds below, the second batch must leave between
        // 2.9 and 3.1 seconds.
        _app.Run(sent + 2.9 - _app.World.Clock.Time);
        Assert.Equal([10], Batches());
        _app.Run(0.2);
        Assert.Equal([10, 2], Batches());
        // A batch makes one line in the backend's log, however many events it has: two lines stand
        // for all twelve.
        _app.RunUntil(() => _backend.Log.Count(static line => line.Contains("rated")) == 2);
    }

    [Fact]
    public void EventsWithoutANetworkArriveAfterARestartInOrderUnderTheirSession()
    {
        Assert.True(Start("talk"));
        string session = Handler.GetCurrentSession();
        AppSettings.Features.Internet = false;
        var results = new List<ResultCode>();
        foreach (var verb in new[] { Verbs.Passed, Verbs.Rated, Verbs.Said, Verbs.Read })
            Handler.PostEvent(verb, "greeting", "{}", null, results.Add);
        // The callbacks have come without a frame in between. Fail tells the caller that the event
        // was not delivered now, not that it is lost.
        Assert.Equal(4, results.Count(static result => result == ResultCode.Fail));
        _app.World.Quit();

        _app.Restart();
        _app.Launch();
        _backend.Connect();
        // This event belongs to no session that was started since the restart, so it must not be
        // mixed with the four stored ones, which keep the id they were posted under.
        Handler.PostEvent(Verbs.Clicked, "later", "{}", null, null);
        _app.Run(7);

        _app.RunUntil(() => _backend.Log.Count(static line => line.Contains("clicked")) == 1);
        Assert.Contains($"Session {session}: passed, rated, said, read", _backend.Log);
    }

    [Fact]
    public void WhatHappensRightBeforeTheEndArrivesAfterTheNextStart()
    {
        _backend.Faults.Add(new Fault { Path = "/events", DelayMilliseconds = 5000 });
        Handler.PostEvent(Verbs.Read, "journal", "{}", null, null);
        _app.World.Quit();
        // Four seconds are longer than the interval between batches, so the event can fall due in
        // this last frame while the slow backend has not answered. It then has to survive until
        // the next start.
        _app.RunFrame(seconds: 4); // The frame in which the learner quits runs to its end.

        _app.Restart();
        _app.Launch();
        _backend.Connect();
        _backend.Faults.Clear();
        _app.Run(4);

        _app.RunUntil(() => _backend.Log.Exists(static line => line.Contains("read")));
    }

    [Fact]
    public void EventsArriveInOrderHoweverSlowTheBackendIs()
    {
        // Ten events fill the first batch, so the eleventh, the only "read", travels in the
        // second. If that one did not wait for the delayed reply to the first, it could overtake
        // it.
        _backend.Faults.Add(new Fault { Path = "/events", DelayMilliseconds = 300 });
        for (int i = 0; i < 11; i++)
            Handler.PostEvent(i < 10 ? Verbs.Said : Verbs.Read, "journal", "{}", null, null);

        _app.Run(7);
        _app.RunUntil(() => _backend.Log.Count == 2);

        Assert.EndsWith("read", _backend.Log[1], StringComparison.Ordinal);
    }

    /// <summary>
    /// Only 400 makes the application give a batch up, as sending the same content again would be
    /// refused again. An HTML page in place of JSON, such as a hotel network sends, does not count
    /// as delivery.
    /// </summary>
    [Theory]
    [InlineData(503, null, true)]
    [InlineData(0, "<html>Welcome to our hotel</html>", true)]
    [InlineData(401, null, true)]
    [InlineData(429, null, true)]
    [InlineData(400, null, false)]
    public void ABatchComesAgainUnlessTheBackendCannotReadIt(int status, string? reply, bool comesAgain)
    {
        _backend.Faults.Add(new Fault { Path = "/events", Status = status, Reply = reply });
        Handler.PostEvent(Verbs.Read, "journal", "{}", null, null);

        _app.Run(3.1);
        string[] ends = ["status: Fail", "events wait", "events were refused"];
        // The outcome is logged in one of three wordings, depending on the case, and the time for
        // the next attempt is counted only after it.
        _app.RunUntil(() => MVLogger.GetAllLogs().Any(entry => ends.Any(entry.Message.Contains)));
        // After 401 and 429 the next attempt may take over half a minute; in the other cases four
        // seconds cover the usual interval of three.
        _app.Run(status is 401 or 429 ? 34 : 4);

        if (comesAgain)
            _app.RunUntil(() => _backend.Log.Exists(static line => line.Contains("read")));
        // A repeated batch is logged again, so one event gives two entries when it comes again and
        // one when it was refused.
        Assert.Equal(comesAgain ? 2 : 1, Batches().Count);
    }

    [Fact]
    public void AnUnreadableStoreIsKeptAsideAndStopsNothing()
    {
        // The damaged store may be logged as an error, which must not end the run here.
        _app.World.StopsOnErrors = false;
        SecurePlayerPrefs.SetString("EVENTS_QUEUE", "[{damaged");
        Handler.PostEvent(Verbs.Read, "journal", "{}", null, null);
        _app.Run(3.1);

        _app.RunUntil(() => _backend.Log.Exists(static line => line.Contains("read")));
        // The unreadable text is moved unchanged to a second key. The queue starts empty under its
        // own key, so the new event still gets through.
        Assert.Equal("[{damaged", SecurePlayerPrefs.GetString("EVENTS_QUEUE_DAMAGED"));
    }

    [Fact]
    public void ASessionThatCouldNotStartHasNoIdOfAnother()
    {
        Assert.True(Start("talk"));
        _backend.Faults.Add(new Fault { Path = "/sessions", Reply = "not JSON" });

        // The failed start has to clear the id of "talk" as well. If it stayed, events of "listen"
        // would be filed under the wrong session.
        Assert.False(Start("listen"));
        Assert.Equal("", Handler.GetCurrentSession());
    }

    /// <summary>Start, snapshot and events of a session come later, also after the end of the application.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASessionWhoseStartTheBackendMissedArrivesLater(bool restarts)
    {
        _backend.Faults.Add(new Fault { Path = "/sessions", Status = 500 });
        Assert.False(Start("talk"));
        Handler.PostEvent(Verbs.Passed, "greeting", "{}", null, null);
        Handler.Checkpoint("greeting", 30, """{"scenarioID":"talk"}""", null);
        if (restarts)
        {
            _app.World.Quit();
            _app.Restart();
            _app.Launch();
            AppSettings.Reset();
            _backend.Connect();
        }
        // A start that failed is tried again only after a longer pause, which 31 seconds cover.
        // The snapshot and the event need the session's id, so they can arrive only after it.
        _app.Run(31);
        _app.RunUntil(() => _backend.Log.Exists(static line => line.Contains("state of")));
        _app.RunUntil(() =>
        {
            // Each check also moves the application's clock on by a second, so that a waiting
            // batch falls due.
            _app.Run(1);
            return _backend.Log.Exists(static line => line.EndsWith(": passed", StringComparison.Ordinal));
        });

        // The id is the second word of the backend's line, as in "Session 7 talk started", which
        // gives "7".
        string id = _backend.Log.Find(static line => line.EndsWith("talk started", StringComparison.Ordinal))!.Split(' ')[1];
        Assert.Contains($"Session {id}: passed", _backend.Log);
        // Without a restart the late id becomes the current one. After a restart nobody is
        // playing, so the session arrives without becoming current.
        Assert.Equal(restarts ? "" : id, Handler.GetCurrentSession());
        // Another minute gives a start that was wrongly left in the store time to be sent twice.
        _app.Run(61);
        Assert.Single(_backend.Log, static line => line.EndsWith("talk started", StringComparison.Ordinal));
    }

    [Fact]
    public void WhatHappensWhileTheBackendIsAwayArrivesAlthoughTheApplicationIsKilled()
    {
        _backend.Faults.Add(new Fault { Path = "/events", Status = 503, Calls = 3 });
        Handler.PostEvent(Verbs.Clicked, "first", "{}", null, null);
        _app.Run(4);
        // The kill comes after the batch has failed. As Quit is not called, only what was stored
        // by this moment can arrive later.
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("events wait")));
        _app.Restart(); // Nobody has told the old one that it ends.
        _app.Launch();
        _backend.Connect();
        _backend.Faults.Clear();

        _app.RunUntil(() =>
        {
            _app.Run(1);
            return _backend.Log.Exists(static line => line.EndsWith("clicked", StringComparison.Ordinal));
        });
        // Stored events must be removed once they are delivered; ten more seconds would show a
        // second delivery.
        _app.Run(10);
        Assert.Single(_backend.Log, static line => line.EndsWith("clicked", StringComparison.Ordinal));
    }

    [Fact]
    public void HowFarTheLearnerIsArrivesAlthoughTheApplicationIsKilledMeanwhile()
    {
        Assert.True(Start("talk"));
        var session = ScenarioManager.Instance!.CurrentSession = Session.ForLearner("talk", null, null);
        // The saved session carries the backend's id, so that the snapshot can be matched to it
        // after the restart.
        session.ID = Handler.GetCurrentSession();
        _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        Handler.Checkpoint("greeting", 30, Session.ToJson(session), null);
        _app.Restart(); // Nobody has told the old one that it ends.
        _app.Launch();
        _backend.Connect();

        _app.Run(31);
        _app.RunUntil(() => _backend.Log.Exists(line => line.Contains("state of") && line.Contains(session.ID)));
        // The snapshot must leave the store after its arrival. A second copy would turn up within
        // this minute.
        _app.Run(61);
        Assert.Single(_backend.Log, static line => line.Contains("state of"));
    }

    [Fact]
    public void WhoBeginsAUnitAnewWhileItsEndIsOnTheWayHasNotFinishedItAgain()
    {
        var profile = UserProfileManager.Instance!.UserProfile;
        (profile.Type, profile.ID) = (UserProfile.UserType.Enrolled, "sam");
        Assert.True(Start("talk"));
        var session = ScenarioManager.Instance!.CurrentSession = Session.ForLearner("talk", null, null);
        session.ID = Handler.GetCurrentSession();
        // The final snapshot is held up for a second, so that the same unit can be started again
        // while it is on its way. It must still reach the first session, and the new start must
        // not cause another snapshot.
        _backend.Faults.Add(new Fault { Path = $"/sessions/{session.ID}", DelayMilliseconds = 1000 });
        Handler.Checkpoint("end", 100, Session.ToJson(session), null);
        Assert.True(Start("talk"));

        _app.RunUntil(() => _backend.Log.Exists(line => line.Contains("state of") && line.Contains(session.ID)));
        Assert.Single(_backend.Log, static line => line.Contains("state of"));
    }

    [Fact]
    public void WhoeverGoesOnWithASessionThatArrivedLateDoesNotBeginAnotherOne()
    {
        _backend.Faults.Add(new Fault { Path = "/sessions", Status = 500 });
        Assert.False(Start("talk"));
        // As the start has failed, this session is saved without an id. It has to receive one
        // later, in its saved file.
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);
        _app.Restart();
        _app.Launch();
        _backend.Connect();
        _app.Run(31);
        // The id has to be written back after the restart, by an application that did not create
        // the session. Without it, whoever goes on with the unit would be given a second session
        // at the backend.
        _app.RunUntil(static () => ScenarioManager.LoadSessionsFromLocalStorage().Single().ID is not null);

        string id = _backend.Log.Find(static line => line.EndsWith("talk started", StringComparison.Ordinal))!.Split(' ')[1];
        Assert.Equal(id, ScenarioManager.LoadSessionsFromLocalStorage().Single().ID);
    }

    /// <param name="isBuiltIn">The backend is on this computer, as the learner is.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatMustNotBeCollectedGoesNowhereNowOrLater(bool isBuiltIn)
    {
        Keys.LearnerDataCollectionAllowed.Set(false);
        AppSettings.Features.HasLocalBackend = isBuiltIn;
        // Without permission a start succeeds only if the backend is on the same computer, since
        // the data does not leave it then.
        Assert.Equal(isBuiltIn, Start("talk"));
        Handler.PostEvent(Verbs.Passed, "greeting", "{}", null, null);
        Handler.Checkpoint("greeting", 30, """{"scenarioID":"talk"}""", null);
        var answer = ReportManager.Instance!;
        answer.Initialise();
        // Submissions take another way than events and snapshots, so they are checked separately,
        // by the request in the application's log.
        _backend.Finish(answer.PostSubmission(0));
        Assert.Equal(isBuiltIn, _app.Lines.Exists(static line => line.Text.Contains("/submissions")));
        _app.Run(4);

        Keys.LearnerDataCollectionAllowed.Set(true);
        // The permission comes back and 40 seconds pass, longer than the pause before a repeated
        // start. Anything stored in secret while it was missing would be sent now.
        _app.Run(40);
        Handler.PostEvent(Verbs.Clicked, "later", "{}", null, null);
        _app.RunUntil(() =>
        {
            _app.Run(1);
            return _backend.Log.Exists(static line => line.EndsWith("clicked", StringComparison.Ordinal));
        });
        // "clicked" is in the log in both cases. For a remote backend it must be the only line;
        // for a local one the earlier reports are there too.
        Assert.Equal(isBuiltIn, _backend.Log.Count > 1);
    }

    [Fact]
    public void OnlyAGetTellsThatTheApplicationIsTooOld()
    {
        // The fault lasts for two calls: one for the GET and one for the POST below.
        _backend.Faults.Add(new Fault { Path = "/courses", Status = 426, Calls = 2 });

        var get = APIHelper.Get<string>("courses", NetworkConnections.Service.Mirevo);
        _app.RunUntil(() => get.IsCompleted);
        Assert.Equal(426, Assert.IsType<RequestFailure>(get.Exception!.InnerException).Reply.Status);

        // The same status makes a GET throw, with the reply in the exception, but a POST only
        // returns null and logs its failure.
        Assert.Null(_backend.Finish(APIHelper.Post<string>("courses", new { }, NetworkConnections.Service.Mirevo)));
        Assert.Contains(_app.Lines, static line => line.Text.StartsWith("API POST courses Failed", StringComparison.Ordinal));
    }

    [Fact]
    public void SecretsInRepliesStayOutOfTheLog()
    {
        // The token contains an escaped quote and the JSON is broken. The secret therefore has to
        // be removed from text that cannot be parsed, and not only up to the first quote.
        _backend.Faults.Add(new Fault { Path = "/courses", Reply = """{"sessionToken":"s3cr\"et", broken""" });

        Assert.Null(_backend.Finish(APIHelper.Get<int[]>("courses", NetworkConnections.Service.Mirevo)));
        NetworkConnections.URL(NetworkConnections.Service.Mirevo, "devices/settings?token=s3cr-et");

        // This shows that the reply was logged at all; otherwise the next check would pass on an
        // empty log.
        Assert.Contains(_app.Lines, static line => line.Text.Contains("broken"));
        Assert.DoesNotContain(_app.Lines, static line => line.Text.Contains("s3cr"));
    }

    private bool Start(string unit) => Finish(answer => Handler.StartSession(unit, null, null, (result, _) => answer(result)));

    /// <summary>
    /// Hands the report a callback and runs the application until it is called. Null means "no
    /// answer yet", so a callback that comes at once works too. Results other than Ok all become
    /// false.
    /// </summary>
    private bool Finish(Action<Action<ResultCode>> report)
    {
        ResultCode? result = null;
        report(answer => result = answer);
        _app.RunUntil(() => result is not null);
        return result == ResultCode.Ok;
    }

    /// <summary>How many events each batch had that left so far.</summary>
    private List<int> Batches() =>
    [
        .. MVLogger.GetLogs(LogClassification.Network)
            .Where(static entry => entry.Message.Contains("ProcessQueue"))
            .Select(static entry => int.Parse(entry.Message.Split(' ')[^2])),
    ];
}
