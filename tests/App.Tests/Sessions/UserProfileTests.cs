using Mirevo.Backend.Client;
using Mirevo.LocalServices;
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions;

public sealed class UserProfileTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public UserProfileTests()
    {
        _app.Launch();
        _backend = new TestBackend(_app);
    }

    private static UserProfileManager Manager => UserProfileManager.Instance!;

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void AnEnrolledUserIsStillSignedInAfterARestart()
    {
        Assert.Equal(ErrorCodes.OK, SignIn());
        Manager.UserProfile.UserSubmitResponseToAgreement("data", true);
        Manager.Save(syncToServer: false);

        _app.Restart();
        _app.Launch();
        Assert.True(Manager.UserSignedIn);
        Assert.Equal("Sam", Manager.UserProfile.DisplayName);
        Assert.True(Manager.UserProfile.UserHasAgreedTo("data"));
    }

    [Fact]
    public void AGuestIsSignedOutAtTheNextStartWithTheirSessions()
    {
        Manager.CreateGuestUserProfile("guest-1", "Guest");
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);
        _app.Restart();
        _app.Launch();
        _app.RunFrame();
        Assert.False(Manager.UserSignedIn);
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Theory]
    [InlineData("sam", 1)]
    [InlineData("robin", 0)]
    [InlineData(null, 0)] // Nobody was signed in.
    public void OnlyTheSameLearnerFindsWhatWasPlayedHereIfTheBackendFails(string? before, int expected)
    {
        if (before is not null)
            _backend.Finish(Manager.LoadEnrolledUserProfile(before, "Before"));
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);
        _backend.Faults.Add(new Fault { Path = "/users", Status = 500, Calls = 5 });
        _backend.Finish(Manager.LoadEnrolledUserProfile("sam", "Sam"));
        Assert.Equal(expected, ScenarioManager.LoadSessionsFromLocalStorage().Count());
    }

    [Fact]
    public void TheServersSessionsReplaceThoseOfThisComputer()
    {
        ScenarioManager.CreateBaseSession("left over", null, null, skipped: false);
        SaveAtServer("""{"scenarioID":"talk","unitID":"","assignmentID":""}""");

        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal(["talk"], ScenarioManager.LoadSessionsFromLocalStorage().Select(session => session.ScenarioID));
    }

    [Fact]
    public void ASkippedUnitIsStillSkippedAfterSigningInAgain()
    {
        SignIn();
        Manager.UserProfile.ModuleProgression.SetSkipped("first-minute", "entry", "course", isSkipped: true);
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.StartsWith("Uploaded skipped session")));
        SignIn();
        Assert.True(Manager.UserProfile.ModuleProgression.IsSkipped("first-minute", "entry", "course"));

        Manager.UserProfile.ModuleProgression.SetSkipped("first-minute", "entry", "course", isSkipped: false);
        _app.RunUntil(() => _backend.Log.Exists(static line => line.EndsWith("skipped False", StringComparison.Ordinal)));
        SignIn();
        Assert.False(Manager.UserProfile.ModuleProgression.IsSkipped("first-minute", "entry", "course"));
    }

    /// <param name="missed">What the backend did not hear.</param>
    /// <param name="stays">It still cannot be told when the learner is back.</param>
    [Theory]
    [InlineData("start", false)]
    [InlineData("end", false)]
    [InlineData("start", true)]
    [InlineData("end", true)]
    public void AUnitThatWasFinishedWithoutTheBackendIsFinishedAfterSigningInAgain(string missed, bool stays)
    {
        SignIn();
        ScenarioManager.Instance!.CurrentSession = Session.ForLearner("first-minute", null, null);
        if (missed == "start")
            _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        var started = ReportingTasks.StartSession("first-minute", null, null);
        ScenarioManager.Instance.CurrentSession.ID = _backend.Finish(started);
        ScenarioManager.Instance.CurrentSession.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        if (missed == "end")
            _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        ScenarioManager.Instance.LeaveCurrentSession(sessionCompleted: true);
        if (missed == "end")
            _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("/state failed")));

        Manager.Reset();
        if (stays)
            _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        SignIn();

        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
        Assert.Equal(100, Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).PercentageComplete());
    }

    /// <param name="secondsHere">How long they have played the unit on this computer; on the other one, a minute.</param>
    [Theory]
    [InlineData(30, 100)]
    [InlineData(90, 25)]
    public void WhatTheLearnerDidOnAnotherComputerCountsUnlessTheyCameFurtherHere(float secondsHere, float expected)
    {
        SignIn();
        var session = Session.ForLearner("first-minute", null, null);
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        var other = Session.FromJson(Session.ToJson(session));
        (other.SecondsPlayed, session.SecondsPlayed) = (60, secondsHere);
        Pass(other, 100);
        Pass(session, 25);
        _backend.Finish(APIHelper.Post<object>($"sessions/{session.ID}/state", new { snapshot = Session.ToJson(other), skipped = false }, default));

        var progress = Manager.CatchUp();
        _app.RunUntil(() => progress.IsCompleted);

        Assert.Equal(expected, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
        Assert.Equal(expected, Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).PercentageComplete());

        void Pass(Session played, float percentage)
        {
            played.PassCheckpoint("part", percentage, completeLastCheckpoint: true, PercentageType.Absolute);
            played.CompleteLastCheckpoint();
            if (played != session)
                return;
            ScenarioManager.SaveSessionToLocalStorage(played);
            Manager.UserProfile.ModuleProgression.SetFromSession(played);
        }
    }

    [Fact]
    public void WhatThisComputerCouldNotSendDoesNotReplaceWhatTheLearnerDidOnAnotherOne()
    {
        SignIn();
        var session = ScenarioManager.Instance!.CurrentSession = Session.ForLearner("first-minute", null, null);
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        session.SecondsPlayed = 30;
        _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        ReportingManager.Handler.Checkpoint("middle", 25, Session.ToJson(session), null);
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("/state failed")));

        session.SecondsPlayed = 60;
        session.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        session.Complete();
        _backend.Finish(APIHelper.Post<object>($"sessions/{session.ID}/state", new { snapshot = Session.ToJson(session), skipped = false }, default));
        _app.Run(31);
        var reporting = _app.World.Services.Get<MRXReporting>();
        _app.RunUntil(() => !reporting.HasMissed("sam"));

        Manager.Reset();
        SignIn();
        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
    }

    [Theory]
    [InlineData("broken session", 0)]
    [InlineData("", 503)]
    public void WhatCannotBeReadReplacesNothing(string snapshot, int status)
    {
        SignIn();
        ScenarioManager.CreateBaseSession("mine", null, null, skipped: false);
        SaveAtServer(snapshot);
        if (status != 0)
            _backend.Faults.Add(new Fault { Path = "/users", Status = status });

        Assert.Equal(ErrorCodes.Unknown, SignIn());
        Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Theory]
    [InlineData("""{"displayName":"Sam","sessions":null,"agreements":null}""", false)]
    [InlineData("""{"displayName":"Sam","sessions":[null],"agreements":[null,{"value":true},{"agreementKey":"data","value":true}]}""", true)]
    public void NullsInAProfileStopNothing(string reply, bool agreed)
    {
        _backend.Faults.Add(new Fault { Path = "/users", Reply = reply });
        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal(agreed, Manager.UserProfile.UserHasAgreedTo("data"));
    }

    [Fact]
    public void AProfileThatWasNeverFetchedDoesNotReplaceTheServers()
    {
        SignIn();
        Manager.UserProfile.CompletedOnboarding = true;
        Assert.Equal(ErrorCodes.OK, _backend.Finish(Manager.PostProfileToServer("sam")));

        _backend.Faults.Add(new Fault { Path = "/users", Cut = true });
        Assert.Equal(ErrorCodes.Unknown, SignIn());
        Manager.Save(syncToServer: true);
        _app.Restart();
        _app.Launch();
        _backend.Connect();
        Manager.Save(syncToServer: true);
        _app.Run(0.5);

        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.True(Manager.UserProfile.CompletedOnboarding);
    }

    [Fact]
    public void AProfileThatSignInMissedComesLaterAndKeepsWhatTheLearnerDidMeanwhile()
    {
        SaveAtServer("""{"scenarioID":"listen"}""");
        _backend.Faults.Add(new Fault { Path = "/users", Cut = true });
        Assert.Equal(ErrorCodes.Unknown, SignIn());
        Manager.UserProfile.UserSubmitResponseToAgreement("data", true);
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);
        Manager.Save(syncToServer: true);

        _app.Run(31);
        _app.RunUntil(static () => !Manager.UserProfile.AwaitsServer);
        Assert.Equal(["listen", "talk"], ScenarioManager.LoadSessionsFromLocalStorage().Select(one => one.ScenarioID).Order());

        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text == "Profile Post Result: OK"));
        SignIn();
        Assert.True(Manager.UserProfile.UserHasAgreedTo("data"));
    }

    [Fact]
    public void AProfileThatComesLateDoesNotReplaceTheNextLearners()
    {
        SaveAtServer("""{"scenarioID":"listen"}""");
        _backend.Faults.Add(new Fault { Path = "/users", DelayMilliseconds = 300 });
        var late = Manager.LoadEnrolledUserProfile("sam", "Sam");
        Manager.CreateGuestUserProfile("ann", "Ann");
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);

        _backend.Finish(late);
        Assert.Equal("Ann", Manager.UserProfile.DisplayName);
        Assert.Equal("talk", Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).ScenarioID);
    }

    [Fact]
    public void ABrokenProfileGivesWayToAnEmptyOne()
    {
        SecurePlayerPrefs.SetString("userProfile", """{"displayName": """);
        Manager.LoadFromDevice();
        Assert.False(Manager.UserSignedIn);
        Assert.Contains(_app.Lines, line => line.Text.Contains("User Profile is broken!"));
    }

    private ErrorCodes SignIn() => _backend.Finish(Manager.LoadEnrolledUserProfile("sam", "Sam"));

    private void SaveAtServer(string snapshot)
    {
        var session = _backend.Finish(APIHelper.Post<NewSession>(
            "sessions", new { module = "talk", deviceType = "WINDOWS", skipped = false, user = "sam" }, default));
        _backend.Finish(APIHelper.Post<object>(
            $"sessions/{session!.SessionID}/state", new { snapshot, skipped = false }, default));
    }

    private sealed record NewSession(string SessionID);
}
