/*
 * Follows practice done without an account through a sign-in: it is set aside, taken along or
 * deleted, and what was set aside returns when the learner has gone. The constructor launches,
 * connects and leaves a starting point that Seen is compared with: "first-minute" at 25 %, the
 * avatar "ines" and a completed onboarding. A sign-in may stop at the question "Is this yours,
 * too?", so a test starts the task, calls Answer where the question comes up, and only then gives
 * the task to the backend's Finish. SignOut also connects again, so that a test can go on with the
 * next person.
 */
using Mirevo.Accounts;
using Mirevo.Analysis.Reports;
using Mirevo.Backend.Client;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;

namespace Mirevo.App.Tests.Accounts;

/// <summary>Somebody has practised on this computer without an account, and now somebody signs in.</summary>
public sealed class PracticeTests : IDisposable
{
    private readonly TestApp _app = new("deploymentOption=localhost-demo");
    private readonly TestBackend _backend;

    public PracticeTests()
    {
        _backend = new TestBackend(_app, ContentFolder.Root);
        _app.Launch();
        _backend.Connect();
        (Profile.CurrentAvatar, Profile.CompletedOnboarding) = ("ines", true);
        Profiles.SaveToDevice();
        Practise("first-minute", 25);
    }

    public enum Who
    {
        Sam,
        Guest,
        Platform,
    }

    /// <summary>
    /// Looked up at each use and not kept in a field, so that a test sees whoever is there now,
    /// also after a restart.
    /// </summary>
    private static UserProfileManager Profiles => UserProfileManager.Instance!;

    private static UserProfile Profile => Profiles.UserProfile;

    /// <summary>
    /// The three things that tell one person's practice from another's. A profile with nothing in
    /// it gives (0, null, false), and the starting point gives (25, "ines", true).
    /// </summary>
    private static (float, string?, bool) Seen =>
        (Profile.ModuleProgression.Get("first-minute", null, null), Profile.CurrentAvatar, Profile.CompletedOnboarding);

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    /// <param name="ends">The application ends while they are signed in.</param>
    [Theory]
    [InlineData(Who.Sam, false)]
    [InlineData(Who.Sam, true)]
    [InlineData(Who.Guest, false)]
    [InlineData(Who.Guest, true)]
    [InlineData(Who.Platform, false)]
    public void WhatWasPractisedIsBackWhenTheyHaveGone(Who who, bool ends)
    {
        var signIn = SignIn(who);
        // Only Sam is asked in this test. The guest and the platform account sign in without the
        // question, and what was there is set aside all the same.
        if (who == Who.Sam)
            Answer("No, leave it");
        Assert.Equal(ErrorCodes.OK, _backend.Finish(signIn));
        // While they are signed in, nothing of the earlier practice may show, neither in the
        // profile nor among the stored sessions.
        Assert.Equal((0, null, false), Seen);
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());
        if (ends)
        {
            _app.Restart("deploymentOption=localhost-demo");
            _app.Launch();
            _backend.Connect();
            _app.Run(1); // Guests of the last run are signed out here.
        }
        // After a restart the guest may have gone already, and then there is nobody to sign out.
        if (Profiles.UserSignedIn)
            SignOut();
        Assert.Equal((25, "ines", true), Seen);
        Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    /// <param name="code">From the menu: nobody has signed out.</param>
    /// <param name="button">For classes that ask who they are.</param>
    [Theory]
    [InlineData(2, null, "No, delete it", 0)]
    [InlineData(2, null, "Yes, take it along", 20)]
    [InlineData(0, null, "Yes, take it along", 20)]
    [InlineData(1, "Join as a guest", "No, delete it", 0)]
    [InlineData(1, "Join as a guest", "Yes, take it along", 20)]
    [InlineData(3, null, "Yes, take it along", 20)]
    public void ACodeReplacesWhatAGuestHasDoneOnlyIfTheyWantThat(int code, string? button, string answer, float expected)
    {
        // Has to be set before the guest is created in the next line.
        Keys.AllowGuests.Set(true);
        _backend.Finish(SignIn(Who.Guest));
        // Another unit than the one of the constructor, so that 20 can only be the guest's and 25
        // only that of those before.
        Practise("panel-interview", 20);
        // Not finished yet: the task waits for the name, where the class asks for one, and then
        // for the answer.
        var signIn = LicenseManager.Instance!.RedeemCode(DemoData.Codes[code]);
        if (button is not null)
        {
            _app.WaitFor(button);
            _app.Run(1);
            _app.Press(button);
        }
        Answer(answer);
        Assert.Equal(ErrorCodes.OK, _backend.Finish(signIn));
        // With code 2, "No, delete it" leaves 0 and "Yes, take it along" leaves the guest's 20.
        Assert.Equal(expected, Profile.ModuleProgression.Get("panel-interview", null, null));
        // Code 3 registers a shared device and leaves nobody signed in, so that case skips this.
        if (Profiles.UserSignedIn)
            SignOut();
        Assert.Equal(25, Profile.ModuleProgression.Get("first-minute", null, null)); // That of others before the guest.
    }

    /// <param name="percentage">How far the guest came where others had come to 25 %.</param>
    [Theory]
    [InlineData(10, 25)]
    [InlineData(60, 60)]
    public void WhatAGuestLeavesHereReplacesNothingThatIsFurther(float percentage, float expected)
    {
        // The 25 % are set aside here, so the guest starts from nothing and can come to less than
        // that.
        _backend.Finish(SignIn(Who.Guest));
        Profile.CurrentAvatar = "tomas";
        Practise("first-minute", percentage);
        var signIn = LicenseManager.Instance!.RedeemCode(DemoData.Codes[3]);
        Answer("Yes, take it along");
        _backend.Finish(signIn);
        // The higher progress wins: 10 against 25 stays 25, and 60 against 25 becomes 60. The
        // avatar is the guest's in both cases.
        Assert.Equal((expected, "tomas", true), Seen);
    }

    [Fact]
    public void WhatIsTakenIntoAClassIsStillHereAfterwards()
    {
        var signIn = LicenseManager.Instance!.RedeemCode(DemoData.Codes[0]);
        Answer("Yes, take it along");
        _backend.Finish(signIn);
        Practise("first-minute", 60);
        Assert.Equal((60, "ines", true), Seen);
        SignOut();
        // The class got a copy. The 60 reached there stays with the account, and this computer
        // still has its 25.
        Assert.Equal((25, "ines", true), Seen);
        // The session that is left belongs to no account, although one like it was taken into the
        // class.
        Assert.Null(Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).UserID);
    }

    [Fact]
    public void AReportThatIsTakenAlongGoesOnAndTheOneThatStaysDoesNotChange()
    {
        var reports = ReportManager.Instance!;
        Type("One evening the lights went out.");
        Assert.True(_backend.Finish(reports.PostSubmission(sectionIndex: 0)));
        // Kept in a variable, because the current report changes below and the first one is asked
        // for again by this id.
        string id = reports.CurrentReport!.Id!;
        var signIn = LicenseManager.Instance!.RedeemCode(DemoData.Codes[0]);
        Answer("Yes, take it along");
        _backend.Finish(signIn);

        Assert.True(_backend.Finish(reports.GetSubmission(id)));
        Type("I made tea.");
        Assert.True(_backend.Finish(reports.PutSubmission(id, submit: true, submitAiCoach: false, sectionIndex: 1)));
        Assert.Equal([0, 1], reports.CurrentReport.Sections!.Select(static section => section.SectionIndex));
        // Asking for the first id again gives one section, so adding section 1 after the sign-in
        // did not touch the report that stayed.
        Assert.True(_backend.Finish(reports.GetSubmission(id)));
        Assert.Single(reports.CurrentReport.Sections!);
    }

    [Fact]
    public void ADamagedProfileCostsOnlyItself()
    {
        _backend.Finish(SignIn(Who.Guest));
        // While the guest is signed in, this file holds the profile that was set aside. It has to
        // be damaged between the sign-in and the sign-out, which reads it back.
        File.WriteAllText(PathUtils.PathForFileInCache("without account/profile.json"), "AAAA");
        SignOut();
        // The avatar and the onboarding are lost with the file, but the 25 % come back, so
        // progress does not depend on it.
        Assert.Equal((25, null, false), Seen);
    }

    /// <param name="fault">The start of a path whose next request fails.</param>
    [Theory]
    [InlineData(null)]
    [InlineData("/sessions")]
    [InlineData("/users")]
    public void WhoeverTakesItAlongHasItInTheirAccount(string? fault)
    {
        if (fault is not null)
            _backend.Faults.Add(new Fault { Path = fault, Status = 500, Calls = 2 });
        var signIn = SignIn(Who.Sam);
        Answer("Yes, take it along");
        _backend.Finish(signIn);
        // Holds at once even where a request has failed, because what is taken along counts on
        // this computer before the server has it.
        Assert.Equal((25, "ines", true), Seen);
        _app.Run(70); // What failed is sent again.
        // Signing out before this would test what was still waiting to be sent and not what the
        // account has.
        _app.RunUntil(static () => Profile is { HasNews: false, AwaitsServer: false });

        SignOut();
        Assert.Equal((0, null, false), Seen);
        // No answer is needed this time: the practice went along with Sam, so nothing is left here
        // to ask about.
        Assert.Equal(ErrorCodes.OK, _backend.Finish(SignIn(Who.Sam)));
        Assert.Equal((25, "ines", true), Seen);
        // An id shows that the backend knows the session, which matters most where "/sessions"
        // failed at first.
        Assert.NotNull(Assert.Single(ScenarioManager.LoadSessionsFromLocalStorage()).ID);
    }

    [Fact]
    public void WhoeverEndsTheApplicationInsteadOfAnsweringIsWhoTheyWere()
    {
        // Nobody waits for this task, since the application ends while the question is still open.
        _ = LicenseManager.Instance!.RedeemCode(DemoData.Codes[0]);
        _app.WaitFor("Is this yours, too?");
        _app.Restart("deploymentOption=localhost-demo");
        _app.Launch();
        Assert.Equal(ContentTracker.Mode.SelfServe, ContentTracker.Current.UserContentMode);
        Assert.Equal("", AppSettings.Persistent.DeviceSessionToken);
        Assert.Equal((25, "ines", true), Seen);
    }

    [Fact]
    public void WhoeverSignsInWhileTheApplicationEndsIsInTheirClassAndHasTheirPractice()
    {
        // The delay keeps the sign-in under way long enough for the restart to fall into it.
        _backend.Faults.Add(new Fault { Path = "/sessions", DelayMilliseconds = 3000 });
        _ = LicenseManager.Instance!.RedeemCode(DemoData.Codes[0]);
        Answer("Yes, take it along");
        // The earliest moment at which Robin's profile is stored. Restarting before it would test
        // a sign-in that left nothing behind.
        _app.RunUntil(static () => SecurePlayerPrefs.GetString("userProfile").Contains("robin", StringComparison.Ordinal));
        _app.Restart("deploymentOption=localhost-demo");
        _app.Launch();
        _backend.Connect();

        Assert.NotEqual("", Profile.UserSessionConfig.ClassLearnerId);
        Assert.Equal((25, "ines", true), Seen);
        // The restart cut the sign-in short, so the rest of the class's data is fetched now, and
        // its name is checked after that.
        var completing = Profiles.CompleteConfigSession();
        _app.RunUntil(() => completing.IsCompleted);
        Assert.Equal("Job interviews", Profile.UserSessionConfig.ClassName);
    }

    /// <param name="lost">So many questions after what the account has get no answer.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(6)]
    public void AnAccountThatIsFurtherStaysSo(int lost)
    {
        var signIn = SignIn(Who.Sam);
        Answer("Yes, take it along");
        _backend.Finish(signIn);
        _app.RunUntil(static () => !Profile.HasNews);
        SignOut();
        // Less than the 25 % that Sam's account has by now, while "panel-interview" is new to it.
        // Taking both along must leave 25 and add 20.
        Practise("first-minute", 10);
        Practise("panel-interview", 20);
        // Set after the first sign-in, so that only requests of the second one fail; 0 is the case
        // without trouble.
        _backend.Faults.Add(new Fault { Path = "/users", Status = 500, Calls = lost });

        signIn = SignIn(Who.Sam);
        Answer("Yes, take it along");
        _backend.Finish(signIn);
        _app.RunUntil(() =>
        {
            // Runs inside the condition, so that each check moves the time on by more than a
            // frame.
            _app.Run(1); // Nobody answers for up to a minute.
            return !Profile.AwaitsServer;
        });

        Assert.Equal((25, "ines", true), Seen);
        Assert.Equal(20, Profile.ModuleProgression.Get("panel-interview", null, null));

        _app.Run(70); // What was left is sent.
        SignOut();
        // Signing in afresh shows what the account itself has, not what this computer remembered.
        _backend.Finish(SignIn(Who.Sam));
        Assert.Equal((25, "ines", true), Seen);
        Assert.Equal(20, Profile.ModuleProgression.Get("panel-interview", null, null));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NothingStaysForOthersWhoLeaveTheirAccountOrShareTheComputer(bool isShared)
    {
        if (isShared)
            Keys.UsageMode.Set("shared1", Layer.Persistent);
        var signIn = SignIn(Who.Sam);
        // On a shared computer the question does not come up, so waiting for it would never end.
        if (!isShared)
            Answer("No, leave it");
        _backend.Finish(signIn);
        if (isShared)
            SignOut();
        else
            LicenseManager.LeaveAccount();
        _app.RunFrame();
        Assert.Equal((0, null, false), Seen);
    }

    private void Type(string answer)
    {
        var reports = ReportManager.Instance!;
        reports.Initialise();
        // ContinueWith gives the task a result, which Finish hands back. Collecting has to be
        // started before it is stopped with the typed text.
        _backend.Finish(reports.StartCollectingSample(isTyped: true).ContinueWith(static _ => true, TaskScheduler.Default));
        _backend.Finish(reports.StopCollectingSample(answer));
    }

    /// <summary>
    /// Leaves both traces that the tests look for: a session in local storage and the progress in
    /// the profile. The percentage is absolute, so 25 means 25 % of the unit whatever was there
    /// before.
    /// </summary>
    private static void Practise(string unit, float percentage)
    {
        var session = Session.ForLearner(unit, null, null);
        session.PassCheckpoint("first", percentage, completeLastCheckpoint: true, PercentageType.Absolute);
        session.CompleteLastCheckpoint();
        ScenarioManager.SaveSessionToLocalStorage(session);
        Profile.ModuleProgression.SetFromSession(session);
    }

    /// <summary>
    /// Only starts the sign-in. The task can wait for an answer on screen, so the caller gives that
    /// before finishing it.
    /// </summary>
    private static Task<ErrorCodes> SignIn(Who who) => who switch
    {
        Who.Sam => LicenseManager.Instance!.RedeemCode(DemoData.Codes[2]),
        Who.Guest => LicenseManager.Instance!.CreateGuestUser(),
        _ => LicenseManager.Instance!.AppLoginIntegratorStore("localhost", "mirevo://launch", "school", "ann"),
    };

    /// <summary>
    /// Returns after the press; the caller's Finish then waits for what the answer sets off.
    /// </summary>
    private void Answer(string answer)
    {
        _app.WaitFor("Is this yours, too?");
        _app.Run(1);
        _app.Press(answer);
    }

    /// <summary>
    /// The frame between signing out and connecting lets the application act on the sign-out before
    /// requests can go out again.
    /// </summary>
    private void SignOut()
    {
        LicenseManager.SignOut();
        _app.RunFrame();
        _backend.Connect();
    }
}
