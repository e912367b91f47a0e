/*
 * Signs learners, guests and devices in against a TestBackend and checks which account, class and
 * settings remain, often after a restart. The constructor launches the application before it makes
 * the backend, and Redeem lets the backend carry a sign-in to its end. A Fault changes the answer
 * to a request whose path starts with its own; it is used up by that request, so several for one
 * path apply in the order they were added. Restart followed by Launch shows what was stored and
 * not merely held in memory.
 */
using System.Net;
using Mirevo.Accounts;
using Mirevo.Backend.Client;
using Mirevo.LocalServices;
using Mirevo.Sessions.Courses;

namespace Mirevo.App.Tests.Accounts;

public sealed class AccountTests : IDisposable
{
    private readonly TestApp _app = new("deploymentOption=localhost-class");
    private readonly TestBackend _backend;

    public AccountTests()
    {
        _app.Launch();
        _app.RunFrame();
        _backend = new TestBackend(_app);
    }

    /// <summary>
    /// This and User are looked up at each use, so that they are right after a restart too.
    /// </summary>
    private static LicenseManager Account => LicenseManager.Instance!;

    private static UserProfile User => UserProfileManager.Instance!.UserProfile;

    public void Dispose()
    {
        // The backend was built on the application, so it goes first.
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ALearnerOfAClassSignsInAndStaysSignedIn()
    {
        Assert.Equal(ErrorCodes.OK, Redeem(DemoData.Codes[0]));
        Assert.Equal(("Robin", "Job interviews"), (User.DisplayName, User.UserSessionConfig.ClassName));
        Assert.Equal(ContentTracker.Mode.Class, ContentTracker.Current.UserContentMode);
        Assert.True(_backend.Finish(AssignmentsAPI.GetClassAssignments("interviews")));
        Assert.Single(UserSessionConfig.Current!.AllAssignments); // The course: without units, there is nothing else.

        // The settings are due after the sign-in, and fetching them once settles that.
        Assert.True(Account.IsDeviceSettingsUpdateRequired());
        Assert.Equal(ErrorCodes.OK, _backend.Finish(Account.GetDeviceSettings()));
        Assert.False(Account.IsDeviceSettingsUpdateRequired());

        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        // No code is entered after the restart, so the name can only come from what was stored.
        Assert.Equal("Robin", User.DisplayName);
    }

    [Theory]
    [InlineData("00000000", null, ErrorCodes.CodeNotAccepted)]
    [InlineData("47192003", "500", ErrorCodes.Unknown)]
    [InlineData("47192003", "cut", ErrorCodes.Connection)]
    [InlineData("47192003", """{"type":"unheardOf"}""", ErrorCodes.CodeNotAccepted)]
    public void ASignInThatFailsSaysWhyAndNeverHangs(string code, string? fault, ErrorCodes expected)
    {
        // The text of a case picks the kind of fault: "500" is a status, "cut" breaks the
        // connection, and anything that starts with a brace is sent as the reply. With null the
        // backend judges the code itself.
        if (fault is not null)
        {
            _backend.Faults.Add(new Fault
            {
                Path = "/auth",
                Cut = fault == "cut",
                Status = fault == "500" ? 500 : 0,
                Reply = fault.StartsWith('{') ? fault : null,
            });
        }
        Assert.Equal(expected, Redeem(code));
        Assert.False(UserProfileManager.Instance!.UserSignedIn);
    }

    [Theory]
    [InlineData("localhost", "ann", ErrorCodes.OK)]
    [InlineData("wrong", "ann", ErrorCodes.CodeNotAccepted)]
    [InlineData("localhost", "", ErrorCodes.MissingIntentParameters)]
    public void ALauncherCanVouchForItsUsers(string key, string user, ErrorCodes expected)
    {
        Assert.Equal(expected, _backend.Finish(Account.AppLoginIntegratorStore(key, "mirevo://launch", "school", user)));
        // A refused launch must leave no name behind. An empty user is refused for the missing
        // parameter although its key is the right one.
        Assert.Equal(expected == ErrorCodes.OK ? "ann" : null, User.DisplayName);
    }

    [Theory]
    [InlineData("")]
    [InlineData("http://")]
    [InlineData("http://127.0.0.1:1")]
    public void WhereNoBackendAnswersThereIsNoConnection(string address)
    {
        // An empty address, one without a host and one where nothing answers all have to end as
        // the same error, not as an exception.
        Keys.MirevoRegionalEndpoint.Set(address);

        Assert.Equal(ErrorCodes.Connection, Redeem(DemoData.Codes[2]));
    }

    [Fact]
    public void NoProxyStandsBetweenTheApplicationAndABackendOnThisComputer()
    {
        // DefaultProxy holds for the whole process. It is put back in the finally block, or later
        // tests would be sent through a proxy that does not answer.
        var before = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        try
        {
            Assert.Equal(ErrorCodes.OK, Redeem(DemoData.Codes[2]));
        }
        finally
        {
            HttpClient.DefaultProxy = before;
        }
    }

    [Fact]
    public void AGuestIsSignedOutWhenTheirTimeIsOver()
    {
        // With a limit of 60, nothing shows after 58, and the popup is there after 63. Once
        // hidden, it must not come back in the next 5.
        ConfigManager.SetNumber("maxGuestLoginTime", 60, Layer.Volatile);
        Assert.Equal(ErrorCodes.OK, _backend.Finish(Account.CreateGuestUser()));
        Assert.Equal(UserProfile.UserType.Guest, User.Type);
        AppSettings.AppIsLaunching = false;

        _app.Run(58);
        Assert.False(Mirevo.UI.SystemUIManager.PopupShowing);
        _app.Run(5);
        Assert.True(Mirevo.UI.SystemUIManager.PopupShowing);
        Mirevo.UI.SystemUIManager.Hide();
        _app.Run(5);
        Assert.False(Mirevo.UI.SystemUIManager.PopupShowing);
    }

    [Fact]
    public void ACourseIsCompleteWhenAllOfItIsForItsOwnAssignment()
    {
        var course = new Course { ID = "course", AssignmentID = "ours", Units = [new Unit { Id = "1", ContentId = "talk" }] };
        // Content and unit are those of the course and the progress is full, but it was made for
        // another assignment and so does not count.
        User.ModuleProgression.Set("talk", "1", "another", 100, isSkipped: false);
        Assert.False(PathwayProgress.IsPathwayCompleted(course, User.ModuleProgression));

        User.ModuleProgression.Set("talk", "1", "ours", 100, isSkipped: false);
        Assert.True(PathwayProgress.IsPathwayCompleted(course, User.ModuleProgression));
    }

    [Fact]
    public void AResetLeavesNothingOfTheAccount()
    {
        Redeem(DemoData.Codes[2]);
        Account.Reset();

        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        Assert.Equal("", AppSettings.Persistent.DeviceSessionToken);
        Assert.False(UserProfileManager.Instance!.UserSignedIn);
    }

    [Fact]
    public void WhoResetsEverythingInAClassHasAMenuForThemselves()
    {
        Redeem(DemoData.Codes[0]);
        // A session is stored first, so that the empty list at the end shows that the reset has
        // deleted it.
        ScenarioManager.SaveSessionToLocalStorage(Session.ForLearner("first-minute", null, null));
        _app.World.Services.Get<DeveloperConsole>().Execute("RESETALL");
        _app.RunFrame();
        Assert.Equal(ContentTracker.Mode.SelfServe, ContentTracker.Current.UserContentMode);
        Assert.Empty(ScenarioManager.LoadSessionsFromLocalStorage());
    }

    [Fact]
    public void ADeviceForOneUnitPlaysNothingElse()
    {
        // The reply registers the device, not a learner, and names one unit. That alone has to
        // switch kiosk mode on, lock the other units and last beyond a restart.
        _backend.Faults.Add(new Fault { Path = "/auth", Reply = """{"type":"registerDevice","module":"talk"}""" });

        Assert.Equal(ErrorCodes.OK, Redeem("47192004"));

        Assert.True(AppSettings.KioskMode);
        Assert.Equal(["talk"], UserProfileManager.Instance!.GetUnlockedUnitIDs());
        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        Assert.True(AppSettings.KioskMode);
        Assert.Equal("talk", Keys.SessionContent.Value);
    }

    /// <param name="ofDevice">The unit for which the device was registered before; empty for none.</param>
    [Theory]
    [InlineData("personal", "")]
    [InlineData("shared1", "")]
    [InlineData("personal", "welcome")]
    public void ACodeForOneUnitHoldsOnlyForItsLearner(string usage, string ofDevice)
    {
        Keys.UsageMode.Set(usage, Layer.Persistent);
        // The device gets its own unit first, by a sign-in that uses up this fault. The next fault
        // for the same path then signs in a learner whose code is for "talk".
        if (ofDevice.Length > 0)
        {
            _backend.Faults.Add(new Fault { Path = "/auth", Reply = $$"""{"type":"registerDevice","module":"{{ofDevice}}"}""" });
            Redeem("47192004");
        }
        _backend.Faults.Add(new Fault { Path = "/auth", Reply = """{"type":"userLogin","user":"sam","userName":"Sam","module":"talk"}""" });
        Redeem(DemoData.Codes[2]);
        _backend.Finish(Account.GetDeviceSettings());
        // While the learner is signed in, their unit takes precedence over that of the device.
        Assert.Equal((true, "talk"), (AppSettings.KioskMode, Keys.SessionContent.Value));

        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        Assert.Equal((true, "talk"), (AppSettings.KioskMode, Keys.SessionContent.Value));
        _app.RunFrame(); // Whoever used a shared computer in the last run is signed out.
        // On the shared computer the learner is already signed out by now; on a personal one it
        // has to be done here.
        if (usage == "personal")
            LicenseManager.SignOut();
        _app.RunFrame();
        // What remains is the state of the device: kiosk mode with "welcome" if it was registered
        // for that, otherwise no kiosk mode and an empty unit.
        Assert.Equal((ofDevice.Length > 0, ofDevice), (AppSettings.KioskMode, Keys.SessionContent.Value));
        Assert.DoesNotContain("talk", UserProfileManager.Instance!.GetUnlockedUnitIDs());
        Assert.Equal(usage, Keys.UsageMode.Value);
    }

    [Fact]
    public void WhatTheLearnerHasSetOutlastsTheSignIn()
    {
        // All three are set before the sign-in and differ from what fetching the device settings
        // might bring, so a value that was overwritten would show.
        Keys.UsageMode.Set("shared1", Layer.Persistent);
        Keys.VoiceRecognitionAllowed.Set(false, Layer.Persistent);
        Keys.CaptionsEnabled.Set(false, Layer.Persistent);
        Redeem(DemoData.Codes[2]);
        _backend.Finish(Account.GetDeviceSettings());
        Assert.Equal(("shared1", false, false), (Keys.UsageMode.Value, Keys.VoiceRecognitionAllowed.Value, Keys.CaptionsEnabled.Value));

        LicenseManager.LeaveAccount();
        _app.RunFrame();
        Assert.Equal("shared1", Keys.UsageMode.Value); // Others still come here.
    }

    /// <summary>They are as they were before they entered the code of a class.</summary>
    /// <param name="fault">What goes wrong: the start of a path, or nothing if they do not wait.</param>
    [Theory]
    [InlineData("/classes")]
    [InlineData("/shortCodes/joinClass")]
    [InlineData(null)]
    public void WhoeverDoesNotGetIntoAClassKeepsWhatTheyHave(string? fault)
    {
        // The learner has an account of their own before trying the code of a class. Its token is
        // kept to be compared at the end.
        Redeem(DemoData.Codes[2]);
        string token = AppSettings.Persistent.DeviceSessionToken;
        using var leaving = new CancellationTokenSource();
        if (fault is not null)
            _backend.Faults.Add(new Fault { Path = fault, Status = 500 });
        // Started without Redeem, because this sign-in waits for a name to be chosen, and the test
        // has to press the buttons in the meantime.
        var signIn = Account.RedeemCode(DemoData.Codes[1], leaving.Token);
        // If the classes cannot be fetched, the sign-in ends before there is a name to choose.
        if (fault != "/classes")
        {
            _app.WaitFor("Jonas");
            _app.Run(1);
            _app.Press("Jonas");
            _app.Run(1);
            // Cancelled just before "Submit" is pressed, so the learner leaves at the last step.
            if (fault is null)
                leaving.Cancel();
            _app.Press("Submit");
        }
        _app.RunUntil(() => signIn.IsCompleted);
        // Only leaving counts as cancelled. After a fault of the backend the task ends by itself,
        // and the account is untouched in either case.
        Assert.Equal(fault is null, signIn.IsCanceled);
        Assert.Equal(
            ("sam", token, "", ContentTracker.Mode.SelfServe),
            (User.ID, AppSettings.Persistent.DeviceSessionToken, ContentTracker.Current.ClassID, ContentTracker.Current.UserContentMode));
    }

    [Fact]
    public void AKioskKeepsItsBackendAndClassWhateverElseItsSettingsDrop()
    {
        // The deployment is replaced before the restart, and the application then starts without
        // the option for localhost. The backend therefore has to be connected again after Launch.
        _app.Deployments.Clear();
        _app.Deployments.Add(new DeploymentOptions { ID = "school", LaunchGraph = "launch" });
        _app.Restart();
        _app.Launch();
        _backend.Connect();
        Keys.KioskMode.Set(true, Layer.Persistent);
        Keys.RegionCode.Set("4", Layer.Persistent);
        ConfigManager.Set("old", "value", Layer.Persistent);
        ContentTracker.Current.ClassID = "interviews";
        // The config is JSON inside a string of JSON and holds just "new". Fetching it replaces
        // the stored settings, so "old" disappears, while the region code and the class have to
        // survive although the config names neither.
        _backend.Faults.Add(new Fault { Path = "/devices", Reply = """{"displayName":"Hall","config":"{\"new\":\"value\"}"}""" });

        Assert.Equal(ErrorCodes.OK, _backend.Finish(Account.GetDeviceSettings()));

        Assert.Equal(("4", null, "value"),
            (Keys.RegionCode.Value, ConfigManager.Get("old"), ConfigManager.Get("new")));
        Assert.Equal("interviews", ContentTracker.Current.ClassID);
    }

    /// <param name="path">What is refused: the region or the code.</param>
    [Theory]
    [InlineData("/shortCodes/getRegion")]
    [InlineData("/auth")]
    public void ACodeThatIsRefusedElsewhereLeavesTheLearnerWithTheirOwnBackend(string path)
    {
        _app.Deployments.Clear();
        _app.Deployments.Add(new DeploymentOptions { ID = "school", LaunchGraph = "launch" });
        _app.Restart();
        _app.Launch();
        _backend.Connect();
        string own = Keys.MirevoRegionalEndpoint.Value;
        ConfigManager.Set("Global/endpoint", own);
        ConfigManager.Set("Global/apikey", "localhost");
        // The address moves from the volatile to the persistent layer. The value compared at the
        // end is then the learner's stored one, with nothing volatile lying over it.
        Keys.MirevoRegionalEndpoint.Unset(Layer.Volatile);
        Keys.MirevoRegionalEndpoint.Set(own, Layer.Persistent);
        Keys.RegionCode.Set("4", Layer.Persistent);
        // The order decides which step fails. For the region, this 403 meets the request before
        // the reply below can. For "/auth", the region is answered first, with an address that
        // ends in "/elsewhere", and the refusal comes after the application has learned of the
        // other backend.
        _backend.Faults.Add(new Fault { Path = path, Status = 403 });
        _backend.Faults.Add(new Fault { Path = "/shortCodes/getRegion", Reply = $$"""{"url":"{{own}}/elsewhere","apikey":"localhost"}""" });

        Assert.NotEqual(ErrorCodes.OK, Redeem("57192003"));
        Assert.Equal((own, "4"), (Keys.MirevoRegionalEndpoint.Value, Keys.RegionCode.Value));
    }

    [Fact]
    public void ABackendMayLeaveOutWhatItDoesNotKnow()
    {
        // Three fields are null here, and two lists in the next reply. Neither may break the
        // sign-in or the fetching of the session.
        _backend.Faults.Add(new Fault
        {
            Path = "/auth",
            Reply = """{"type":"userLogin","user":"sam","userName":"Sam","sessionToken":null,"account":null,"accountName":null}""",
        });
        _backend.Faults.Add(new Fault { Path = "/users", Reply = """{"displayName":"Sam","sessions":null,"agreements":null}""" });

        Assert.Equal(ErrorCodes.OK, Redeem("47192003"));
        Assert.Equal(ErrorCodes.OK, _backend.Finish(UserProfileManager.Instance!.GetConfigSession()));

        _app.Restart("deploymentOption=localhost-class");
        _app.Launch();
        // The nulls come back from storage as empty strings, so code that reads the token or the
        // account after a restart meets no null.
        Assert.Equal(("Sam", "", ""), (User.DisplayName, AppSettings.Persistent.AccountID, AppSettings.Persistent.DeviceSessionToken));
    }

    /// <summary>
    /// Fits sign-ins that end without a choice by the learner, since nothing is pressed while
    /// Finish waits for the result.
    /// </summary>
    private ErrorCodes Redeem(string code) => _backend.Finish(Account.RedeemCode(code));
}
