/*
 * Signs learners in against a test backend and checks which profile and sessions survive restarts,
 * lost connections and play on another computer. Posts through APIHelper play the part of the
 * other computer, since they change the account without this one noticing. Manager.Reset followed
 * by SignIn then shows what the learner gets back. Faults are added just before the requests they
 * should hit. Background work has to be awaited before the next step, by a line in the log or by
 * HasMissed and HasNews, or a test would look too early.
 */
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
        // Kept on the device only. The test does not sign in again after the restart, so what it
        // finds comes from there.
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
        // Unlike an enrolled user, a guest lasts for one run only, and the sessions go with them.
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
        // The account cannot be read, so the local sessions are all there is. They stay only if
        // "sam" was signed in when they were made; those of "robin" or of nobody must not pass to
        // sam.
        _backend.Faults.Add(new Fault { Path = "/users", Status = 500, Calls = 5 });
        _backend.Finish(Manager.LoadEnrolledUserProfile("sam", "Sam"));
        Assert.Equal(expected, ScenarioManager.LoadSessionsFromLocalStorage().Count());
    }

    [Fact]
    public void TheServersSessionsReplaceThoseOfThisComputer()
    {
        // Made while nobody was signed in, so it gives way to the sessions of the account.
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
        // The upload runs in the background. Signing in before it is done would read the account
        // as it was.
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
        // Without a start there is no session ID and the backend does not know the session at all.
        // With "end" it knows the session, but not that it was finished.
        if (missed == "start")
            _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        var started = ReportingTasks.StartSession("first-minute", null, null);
        ScenarioManager.Instance.CurrentSession.ID = _backend.Finish(started);
        ScenarioManager.Instance.CurrentSession.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        if (missed == "end")
            _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        ScenarioManager.Instance.LeaveCurrentSession(sessionCompleted: true);
        // The failure has to be noticed before the reset, as otherwise the request might still be
        // under way.
        if (missed == "end")
            _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("/state failed")));

        Manager.Reset();
        // The missed report cannot be sent during signing in either, so the 100 has to come from
        // what this computer still keeps.
        if (stays)
            _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        SignIn();

        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
        // Exactly one session: the one from here and the one of the account must be merged, not
        // listed side by side.
        Assert.Equal(100, Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).PercentageComplete());
    }

    /// <param name="percentHere">How far they have come on this computer; on the other one, to 75 %.</param>
    /// <param name="secondsHere">How long they have played for that; on the other one, a minute.</param>
    [Theory]
    [InlineData(25, 30, 75)]
    [InlineData(25, 90, 75)]
    [InlineData(100, 30, 100)]
    public void WhatTheLearnerDidOnAnotherComputerCountsUnlessTheyCameFurtherHere(float percentHere, float secondsHere, float expected)
    {
        SignIn();
        var session = Session.ForLearner("first-minute", null, null);
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        // A copy by way of JSON: it has the same session ID but goes its own way from here.
        var other = Session.FromJson(Session.ToJson(session));
        (other.SecondsPlayed, session.SecondsPlayed) = (60, secondsHere);
        Pass(other, 75);
        Pass(session, percentHere);
        // The account now has 75 % after 60 seconds. With 25 % here it wins even against 90
        // seconds, so progress counts before time played; against 100 % here it loses.
        _backend.Finish(APIHelper.Post<object>($"sessions/{session.ID}/state", new { snapshot = Session.ToJson(other), skipped = false }, default));

        var progress = Manager.CatchUp();
        _app.RunUntil(() => progress.IsCompleted);

        Assert.Equal(expected, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
        Assert.Equal(expected, Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).PercentageComplete());

        void Pass(Session played, float percentage)
        {
            played.PassCheckpoint("part", percentage, completeLastCheckpoint: true, PercentageType.Absolute);
            played.CompleteLastCheckpoint();
            // Only the session of this computer goes into local storage and the menu. The other
            // one must be known to the account alone.
            if (played != session)
                return;
            ScenarioManager.SaveSessionToLocalStorage(played);
            Manager.UserProfile.ModuleProgression.SetFromSession(played);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(503)]
    public void WhatThisComputerCouldNotSendDoesNotReplaceWhatTheLearnerDidOnAnotherOne(int profileStatus)
    {
        SignIn();
        var session = ScenarioManager.Instance!.CurrentSession = Session.ForLearner("first-minute", null, null);
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        session.SecondsPlayed = 30;
        // The snapshot with 30 seconds and no checkpoint is cut off on its way, so this computer
        // has something left to send.
        _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        ReportingManager.Handler.Checkpoint("middle", 25, Session.ToJson(session), null);
        _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("/state failed")));

        // From here the same object stands for the play on the other computer. The missed snapshot
        // was turned into JSON before and is not changed by this.
        session.SecondsPlayed = 60;
        session.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        session.Complete();
        _backend.Finish(APIHelper.Post<object>($"sessions/{session.ID}/state", new { snapshot = Session.ToJson(session), skipped = false }, default));
        // In this case the account's profile cannot be read at first either, and the old snapshot
        // must still not replace the finished one.
        if (profileStatus != 0)
            _backend.Faults.Add(new Fault { Path = "/users/sam/profile", Status = profileStatus });
        _app.Run(95);
        var reporting = _app.World.Services.Get<MRXReporting>();
        // Only when nothing is left to send is it certain that the late report did no harm.
        _app.RunUntil(() => !reporting.HasMissed("sam"));

        Manager.Reset();
        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatThisComputerCouldNotSendDoesNotHideALaterPlayThroughOnAnotherOne(bool isStartKnown)
    {
        SignIn();
        // Either the start fails and the session has no ID, or the start succeeds and the
        // checkpoint report is cut. What was missed is sent differently in the two cases, but
        // neither may hide the later session.
        if (!isStartKnown)
            _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        var old = ScenarioManager.Instance!.CurrentSession = Session.ForLearner("first-minute", null, null);
        old.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        Assert.Equal(isStartKnown, old.ID is not null);
        old.SecondsPlayed = 30;
        old.PassCheckpoint("part", 25, completeLastCheckpoint: true, PercentageType.Absolute);
        old.CompleteLastCheckpoint();
        if (isStartKnown)
            _backend.Faults.Add(new Fault { Path = "/sessions", Cut = true });
        ReportingManager.Handler.Checkpoint("part", 25, Session.ToJson(old), null);
        if (isStartKnown)
            _app.RunUntil(() => _app.Lines.Exists(static line => line.Text.Contains("/state failed")));

        // Sets the start times apart, so that the second play-through is clearly the later one.
        _app.Run(5);
        var later = Session.ForLearner("first-minute", null, null);
        // Started directly at the backend, so that the reporting of this computer knows nothing of
        // it.
        later.ID = _backend.Finish(APIHelper.Post<NewSession>("sessions", new { module = "first-minute", deviceType = "WINDOWS", skipped = false, user = "sam" }, default))!.SessionID;
        later.SecondsPlayed = 60;
        later.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        later.Complete();
        _backend.Finish(APIHelper.Post<object>($"sessions/{later.ID}/state", new { snapshot = Session.ToJson(later), skipped = false }, default));
        var reporting = _app.World.Services.Get<MRXReporting>();
        // The old report must still be waiting now. Had it been sent before the later session
        // existed, the test would prove nothing.
        Assert.True(reporting.HasMissed("sam"));
        _app.Run(31);
        _app.RunUntil(() => !reporting.HasMissed("sam"));

        Manager.Reset();
        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal((100, true), (Manager.UserProfile.ModuleProgression.Get("first-minute", null, null), Manager.UserProfile.ModuleProgression.HasCompleted("first-minute", null, null)));
    }

    /// <param name="isSame">The computer had begun the unit, too, before the learner finished it on another one.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OpeningAFinishedUnitOnAComputerThatDoesNotKnowLosesNothing(bool isSame)
    {
        SignIn();
        var finished = Session.ForLearner("first-minute", null, null);
        finished.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        // Copied before the unit is finished: the same ID, but no progress, as on a computer that
        // only saw the beginning.
        var known = Session.FromJson(Session.ToJson(finished));
        Pass(finished, 100);

        _app.Run(5);
        var opened = isSame ? known : Session.ForLearner("first-minute", null, null);
        // The known session keeps its ID, so its report goes to the same session at the backend.
        // An unknown one gets a session of its own.
        opened.ID ??= _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        // This report comes last and carries 0 %. The 100 % from before has to survive, within one
        // session as well as across two.
        Pass(opened, 0);

        Manager.Reset();
        SignIn();
        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));

        void Pass(Session session, float percentage)
        {
            ScenarioManager.Instance!.CurrentSession = session;
            session.PassCheckpoint("part", percentage, completeLastCheckpoint: true, PercentageType.Absolute);
            session.CompleteLastCheckpoint();
            bool hasArrived = false;
            // The percentage in the call is 0 both times, as the real one is in the snapshot.
            // Waiting for the answer makes sure that the second report arrives after the first.
            ReportingManager.Handler.Checkpoint("part", 0, Session.ToJson(session), _ => hasArrived = true);
            _app.RunUntil(() => hasArrived);
            ScenarioManager.Instance.CurrentSession = null;
        }
    }

    /// <summary>The one that only this computer knows waits, as the account gives no answer at first.</summary>
    [Fact]
    public void OfTwoPlayThroughsTheMenuShowsTheFurther()
    {
        SignIn();
        var finished = Session.ForLearner("first-minute", null, null);
        finished.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        finished.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        finished.Complete();
        _backend.Finish(APIHelper.Post<object>($"sessions/{finished.ID}/state", new { snapshot = Session.ToJson(finished), skipped = false }, default));
        _app.Run(5);
        // Five seconds newer than the finished one, but without a checkpoint. Going by the latest
        // start, the menu would show 0 instead of 100.
        _app.World.Services.Get<MRXReporting>().SendLater(Session.ForLearner("first-minute", null, null));

        Manager.Reset();
        _backend.Faults.Add(new Fault { Path = "/users/sam/profile", Status = 503 });
        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal(100, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
    }

    [Fact]
    public void AComputerThatKnowsNoAvatarLeavesThatOfTheAccount()
    {
        SignIn();
        // Posted after signing in, so this computer does not know of the avatar. Its own profile,
        // sent next, has none and must add the agreement without clearing "tomas".
        _backend.Finish(APIHelper.Post<object>(
            "users/sam/profile", new { avatar = "tomas", outfit = "", completedOnboarding = true, agreements = Array.Empty<object>() }, default));
        Manager.UserProfile.UserSubmitResponseToAgreement("data", true);
        Manager.Save(syncToServer: true);
        // Awaited, so that the reset does not overtake the upload.
        var sending = Manager.SendToAccount();
        _app.RunUntil(() => sending.IsCompleted);

        Manager.Reset();
        SignIn();
        Assert.Equal(("tomas", true), (Manager.UserProfile.CurrentAvatar, Manager.UserProfile.CompletedOnboarding));
        Assert.True(Manager.UserProfile.UserHasAgreedTo("data"));
    }

    /// <param name="chosen">On this computer, after another one has chosen Tomas; null for an avatar that cannot be shown here.</param>
    [Theory]
    [InlineData("ines", "tomas")]
    [InlineData("grace", "grace")]
    [InlineData(null, "tomas")]
    public void OnlyANewChoiceReplacesThatOfAnotherComputer(string? chosen, string expected)
    {
        SignIn();
        // Sent first, so that this computer and the account agree on "ines". Choosing "ines" again
        // later is then no news and "tomas" stays, while "grace" differs from what was sent and
        // wins. Clearing the avatar is not a choice either, but the agreement has to arrive in all
        // three cases.
        Manager.UserProfile.CurrentAvatar = "ines";
        Send();
        _backend.Finish(APIHelper.Post<object>(
            "users/sam/profile", new { avatar = "tomas", outfit = "", completedOnboarding = true, agreements = Array.Empty<object>() }, default));
        Manager.UserProfile.UserSubmitResponseToAgreement("data", true);
        if (chosen is null)
            Manager.UserProfile.ClearAvatar();
        else
            Manager.UserProfile.CurrentAvatar = chosen;
        Send();

        Manager.Reset();
        SignIn();
        Assert.Equal((expected, true), (Manager.UserProfile.CurrentAvatar, Manager.UserProfile.UserHasAgreedTo("data")));

        void Send()
        {
            Manager.Save(syncToServer: true);
            // HasNews turns false once the account has the changes; the next step builds on that.
            _app.RunUntil(static () => !Manager.UserProfile.HasNews);
        }
    }

    [Fact]
    public void AnOlderVersionsProfileDoesNotReplaceThatOfAnotherComputer()
    {
        SignIn();
        (Manager.UserProfile.CurrentAvatar, Manager.UserProfile.Account) = ("ines", null); // It did not note what the account has.
        // Goes to the device only. After the restart nothing says whether "ines" was chosen since
        // the last contact with the account, so it must not count as a new choice.
        Manager.SaveToDevice();
        _backend.Finish(APIHelper.Post<object>(
            "users/sam/profile", new { avatar = "tomas", outfit = "", completedOnboarding = true, agreements = Array.Empty<object>() }, default));
        _app.Restart();
        _app.Launch();
        // The application is a new one after the restart and has to be connected to the backend
        // again before it catches up.
        _backend.Connect();
        var menu = Manager.CatchUp();
        _app.RunUntil(() => menu.IsCompleted);
        Assert.Equal("tomas", Manager.UserProfile.CurrentAvatar);
    }

    [Fact]
    public void AUnitThatWasStartedAgainIsSoOnOtherComputersAlthoughTheBackendKeptWhatCameLast()
    {
        SignIn();
        var finished = Session.ForLearner("first-minute", null, null);
        finished.PassCheckpoint("end", 100, completeLastCheckpoint: true, PercentageType.Absolute);
        finished.Complete();
        finished.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", null, null));
        _backend.Finish(APIHelper.Post<object>($"sessions/{finished.ID}/state", new { snapshot = Session.ToJson(finished), skipped = false }, default));
        var again = Session.ForLearner("first-minute", null, null);
        // Marks the new session as replacing the finished one. Without that mark, the 100 % would
        // win over the 0 % as the further of the two.
        again.ReplaceAllBefore(finished);
        ScenarioManager.SaveSessionToLocalStorage(again); // They leave before the first checkpoint.

        var menu = Manager.CatchUp();
        _app.RunUntil(() => menu.IsCompleted);
        var reporting = _app.World.Services.Get<MRXReporting>();
        // The restart was saved only here, so the account has to be told before the reset;
        // afterwards the 0 can come from there.
        _app.RunUntil(() => !reporting.HasMissed("sam"));
        Manager.Reset();
        SignIn();
        Assert.Equal(0, Manager.UserProfile.ModuleProgression.Get("first-minute", null, null));
    }

    [Fact]
    public void AUnitThatWasLeftOutWithoutAConnectionIsLeftOutInTheAccountLater()
    {
        SignIn();
        var session = Session.ForLearner("first-minute", "entry", "course");
        // The session is known to the account before the connection fails, so only the news that
        // it was skipped is missing there.
        session.ID = _backend.Finish(ReportingTasks.StartSession("first-minute", "entry", "course"));
        ScenarioManager.SaveSessionToLocalStorage(session);
        Manager.UserProfile.ModuleProgression.SetFromSession(session);

        _backend.Faults.Add(new Fault { Path = "/sessions", Status = 503 });
        Manager.UserProfile.ModuleProgression.SetSkipped("first-minute", "entry", "course", isSkipped: true);
        // Leaves time to send the skip again after the failed attempt.
        _app.Run(100);
        Manager.Reset();
        SignIn();
        Assert.True(Manager.UserProfile.ModuleProgression.IsSkipped("first-minute", "entry", "course"));
    }

    [Theory]
    [InlineData("broken session", 0)]
    [InlineData("", 503)]
    public void WhatCannotBeReadReplacesNothing(string snapshot, int status)
    {
        SignIn();
        // Made while sam is signed in, so it belongs to the same learner as the sign-in that fails
        // below.
        ScenarioManager.CreateBaseSession("mine", null, null, skipped: false);
        SaveAtServer(snapshot);
        if (status != 0)
            _backend.Faults.Add(new Fault { Path = "/users", Status = status });

        // In one case a session of the account is unreadable, in the other the request itself
        // fails. Both must be reported as an error and leave the local session alone.
        Assert.Equal(ErrorCodes.Unknown, SignIn());
        Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Theory]
    [InlineData("""{"displayName":"Sam","sessions":null,"agreements":null}""", false)]
    [InlineData("""{"displayName":"Sam","sessions":[null],"agreements":[null,{"value":true},{"agreementKey":"data","value":true}]}""", true)]
    public void NullsInAProfileStopNothing(string reply, bool agreed)
    {
        // The reply stands in for the whole answer. In the second case a null and an entry without
        // a key come before the valid agreement, which must still be read.
        _backend.Faults.Add(new Fault { Path = "/users", Reply = reply });
        Assert.Equal(ErrorCodes.OK, SignIn());
        Assert.Equal(agreed, Manager.UserProfile.UserHasAgreedTo("data"));
    }

    [Fact]
    public void AProfileThatWasNeverFetchedDoesNotReplaceTheServers()
    {
        SignIn();
        Manager.UserProfile.CompletedOnboarding = true;
        // The account now knows that the onboarding is done. The profile left by the failed
        // sign-in below does not, and would undo this if it were sent.
        Assert.Equal(ErrorCodes.OK, _backend.Finish(Manager.PostProfileToServer("sam")));

        _backend.Faults.Add(new Fault { Path = "/users", Cut = true });
        Assert.Equal(ErrorCodes.Unknown, SignIn());
        Manager.Save(syncToServer: true);
        _app.Restart();
        _app.Launch();
        _backend.Connect();
        // Asked for a second time after the restart: that the profile was never fetched has to be
        // remembered on the device, too.
        Manager.Save(syncToServer: true);
        // Gives a wrong upload the time to happen before the account is read again.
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
        // Made after the failed sign-in. When the profile arrives later, "listen" has to be added
        // to it, not put in its place.
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);
        Manager.Save(syncToServer: true);

        _app.Run(31);
        _app.RunUntil(static () => !Manager.UserProfile.AwaitsServer);
        // Sorted, so the order in which the sessions are stored does not matter.
        Assert.Equal(["listen", "talk"], ScenarioManager.LoadSessionsFromLocalStorage().Select(one => one.ScenarioID).Order());

        // The agreement was given while the profile was missing, so it can go out only after the
        // fetch. The next sign-in must wait for that.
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
        // Ann takes over while the answer for sam is still on its way. Once it arrives, it must
        // touch neither her profile nor her sessions.
        Manager.CreateGuestUserProfile("ann", "Ann");
        ScenarioManager.CreateBaseSession("talk", null, null, skipped: false);

        _backend.Finish(late);
        Assert.Equal("Ann", Manager.UserProfile.DisplayName);
        Assert.Equal("talk", Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).ScenarioID);
    }

    [Fact]
    public void ABrokenProfileGivesWayToAnEmptyOne()
    {
        // The JSON breaks off in the middle. Loading must not throw but leave nobody signed in and
        // say so in the log.
        SecurePlayerPrefs.SetString("userProfile", """{"displayName": """);
        Manager.LoadFromDevice();
        Assert.False(Manager.UserSignedIn);
        Assert.Contains(_app.Lines, line => line.Text.Contains("User Profile is broken!"));
    }

    /// <summary>
    /// The learner is "sam" throughout, as the fault paths and HasMissed("sam") expect. The code is
    /// returned unchecked, because some tests want the sign-in to fail.
    /// </summary>
    private ErrorCodes SignIn() => _backend.Finish(Manager.LoadEnrolledUserProfile("sam", "Sam"));

    /// <summary>
    /// Takes two requests, since the state can be posted only under the ID that the first one
    /// returns. The snapshot is passed as plain text and not checked, so a broken one can be stored
    /// too. Local storage is not touched.
    /// </summary>
    private void SaveAtServer(string snapshot)
    {
        var session = _backend.Finish(APIHelper.Post<NewSession>(
            "sessions", new { module = "talk", deviceType = "WINDOWS", skipped = false, user = "sam" }, default));
        _backend.Finish(APIHelper.Post<object>(
            $"sessions/{session!.SessionID}/state", new { snapshot, skipped = false }, default));
    }

    private sealed record NewSession(string SessionID);
}
