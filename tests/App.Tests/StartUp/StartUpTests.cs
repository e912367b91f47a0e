/*
 * Plays the real launch against a test backend and checks what a person meets between the logo and
 * the first choice: the agreement, the question about sharing, news, a slow or failing server and
 * a missing network. Faults are added to the backend before the launch, and the backend connects
 * after it, since the first requests may follow at once. Tests that span two runs call Restart and
 * then launch and connect again. Two clocks matter here: frames advance the application's time,
 * while the server's delays pass in real time.
 */
using Mirevo.Core.Errors;
using Mirevo.Engine.Hosting;
using Mirevo.LocalServices;
using Mirevo.StartUp;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StartUp;

/// <summary>The real launch graph, from the logo to the first choice.</summary>
public sealed class StartUpTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public StartUpTests() => _backend = new TestBackend(_app, ContentFolder.Root);

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void WhoeverAcceptedTheAgreementIsNotAskedAgain()
    {
        Start();
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        _app.WaitFor("Before you begin");
        _app.Run(1);
        _app.Press("I agree");
        _app.WaitFor("What would you like to practise?");

        _app.Restart();
        Start();
        // What RunMemory holds belongs to one run, so the second run needs its own note.
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        _app.RunUntil(() =>
        {
            Assert.Null(_app.Find("Before you begin"));
            return _app.Find("What would you like to practise?") is not null;
        });
    }

    [Fact]
    public void AClassAsksOnceWhetherItMaySeeResults()
    {
        const string Question = "Sharing what you do with your class";
        _app.LaunchForRegular();
        _backend.Connect();
        var profile = UserProfileManager.Instance!.UserProfile;
        // The profile exists only after the launch, and the sharing agreement has to be in it
        // before the start reaches the question.
        profile.UserSessionConfig.DataSharing = new DataSharing { EnableDataSharing = true, AgreementID = "class-7" };
        _app.WaitFor(Question);
        _app.Run(1);
        _app.Press("No, thank you");
        _app.WaitFor("What would you like to practise?");
        // A refusal is stored as false under the agreement's ID, which tells it apart from a
        // question that was not answered.
        Assert.False(profile.Agreements["class-7"]);

        _app.Restart();
        _app.LaunchForRegular();
        _backend.Connect();
        _app.RunUntil(() =>
        {
            Assert.Null(_app.Find(Question));
            return _app.Find("What would you like to practise?") is not null;
        });
    }

    [Fact]
    public void AServerThatCannotBeReachedEndsTheStartAfterTheLogo()
    {
        _backend.Faults.Add(new Fault { Path = "/builds", Status = 503, Calls = 2 });
        Start();
        // Taken after the launch, so that the 1.5 seconds measure only what the learner sees of
        // the logo.
        double start = _app.World.Clock.UnscaledTime;
        _app.RunUntil(() => _app.Errors.Count > 0);
        Assert.True(_app.World.Clock.UnscaledTime - start > 1.5, "The logo was cut short.");
        // Five more seconds show that the start stays at the logo and does not report the same
        // error twice.
        _app.Run(5);
        Assert.Equal("logo", StepSequencer.Instance!.CurrentStep!.Name);
        Assert.Contains(ErrorConsts.STARTUP_SERVER_UNREACHABLE, Assert.Single(_app.Errors).Message);
    }

    [Fact]
    public void AServerThatTakesItsTimeIsWaitedFor()
    {
        _backend.Faults.Add(new Fault { Path = "/builds", DelayMilliseconds = 1000 });
        Start();
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        _app.RunUntil(() => StepSequencer.Instance?.CurrentStep?.Name == "logo");
        // Fifty frames of 0.1 make five seconds for the application, while the server's delay of
        // one real second has hardly begun. That is how the waiting notice comes up.
        for (int i = 0; i < 50; i++)
            _app.RunFrame(0.1); // Seconds for the learner, but not for the server.
        Assert.NotNull(_app.Find("One moment"));
        _app.WaitFor("Before you begin");
        Assert.Null(_app.Find("One moment"));
    }

    /// <summary>
    /// News are shown only if both deployment and build match. The last row differs in nothing but
    /// capitals, so the deployment is compared with regard to case.
    /// </summary>
    [Theory]
    [InlineData("localhost-demo", "372", true)]
    [InlineData("localhost-demo", "371", false)]
    [InlineData("Localhost-Demo", "372", false)]
    public void OnlyNewsForThisDeploymentAndBuildAreShown(string deployment, string build, bool isShown)
    {
        // With two dollar signs only double braces insert a value, and the single braces of the
        // JSON stay as they are.
        _backend.Faults.Add(new Fault
        {
            Path = "/notification",
            Reply = $$"""
                {"notificationOn":true,"deployment":"{{deployment}}","notificationTitle":"A day off","bundleVersions":["{{build}}"]}
                """,
        });
        _app.LaunchForRegular();
        _backend.Connect();

        // In small steps: the application waits three seconds for news, and a busy computer may need some of them.
        string expected = isShown ? "A day off" : "What would you like to practise?";
        // Each frame is 2 ms for the application and sleeps for at least about 1 ms, so three
        // seconds of waiting take 1500 frames and some 1.5 real seconds, time enough for the
        // reply. The limit of 10,000 frames ends the loop if the text never comes.
        for (int i = 0; i < 10_000 && _app.Find(expected) is null; i++)
        {
            _app.RunFrame(0.002);
            Thread.Sleep(1);
        }
        Assert.NotNull(_app.Find(expected));
        Assert.Equal(isShown, _app.Find("A day off") is not null);
    }

    [Fact]
    public void WithoutANetworkTheStartSaysSo()
    {
        AppSettings.Features.Internet = false;
        var check = Reachability.Check();
        Assert.Equal(ErrorConsts.STARTUP_NO_INTERNET, _backend.Finish(check).ErrorCode);
    }

    private void Start()
    {
        _app.Launch();
        _backend.Connect();
    }
}
