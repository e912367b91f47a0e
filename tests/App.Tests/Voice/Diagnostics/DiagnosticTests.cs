/*
 * Runs the checks that tell a learner why the application cannot reach a service or use a
 * microphone, and reads their status and their reasons. Start turns the name of a check into its
 * running task, and Run finishes it through the test backend, where faults can be placed on single
 * paths. The microphone check needs no backend; it is fed by a fake input that lists devices but
 * never opens one.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.LocalServices;
using Mirevo.Voice.Diagnostics;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice.Diagnostics;

public sealed class DiagnosticTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    public DiagnosticTests() => _backend = new TestBackend(_app);

    /// <summary>
    /// Pairs a check with the path it calls, so that a fault hits just the service under test.
    /// </summary>
    public static TheoryData<string, string> Checks => new()
    {
        { nameof(InAppDiagnosticTests.MirevoServiceCheck), "/hello" },
        { nameof(InAppDiagnosticTests.CloudStoragePingCheck), "/builds" },
        { nameof(InAppDiagnosticTests.SpeechToTextCheck), "/speech" },
    };

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Theory]
    [MemberData(nameof(Checks))]
    public void AServiceThatAnswersWithAnErrorCountsAsUnreachable(string check, string path)
    {
        // The check passes first, so the failure below can come only from the fault. The learner
        // gets a plain reason, and the status code goes into the advanced one.
        Assert.Equal(DiagnosticStatusResult.Pass(), Run(check));
        _backend.Faults.Add(new Fault { Path = path, Status = 500 });
        var result = Run(check);
        Assert.Equal(DiagnosticStatus.Fail, result.Status);
        Assert.NotEmpty(result.UserFriendlyReason!);
        Assert.Contains("500", result.AdvancedReason);
    }

    [Theory]
    [MemberData(nameof(Checks))]
    public void ACancelledCheckEndsAtOnce(string check, string path)
    {
        // The answer is held back for a minute, so the check can end early only through the token.
        _backend.Faults.Add(new Fault { Path = path, DelayMilliseconds = 60_000 });
        using var end = new CancellationTokenSource();
        var running = Start(check, end.Token);
        // Lets the request get under way, so that the cancellation meets a running check and not
        // one that has yet to start.
        _app.Run(0.5);
        end.Cancel();
        Assert.Equal("This check was stopped.", _backend.Finish(running).UserFriendlyReason);
    }

    [Fact]
    public void ASpeechServiceThatNeverOpensIsGivenUpAfterEightSeconds()
    {
        Run(nameof(InAppDiagnosticTests.SpeechToTextCheck)); // Has the access from now on.
        _backend.Faults.Add(new Fault { Path = "/speech", DelayMilliseconds = 60_000 });
        // This token is never cancelled and the service stays silent for 60 s, so the check has to
        // give up by itself.
        var running = Start(nameof(InAppDiagnosticTests.SpeechToTextCheck), CancellationToken.None);
        Assert.StartsWith("The service that understands speech takes too long", _backend.Finish(running).UserFriendlyReason);
    }

    [Fact]
    public void ASpeechServiceThatDoesNotKnowTheLearnersLanguageIsNoHelpToThem()
    {
        new SceneObject("Managers").Add<SpeechRecognitionManager>();
        // It passes before the language is changed, which shows that the service itself is well
        // and only the language makes the check fail.
        Assert.True(Run(nameof(InAppDiagnosticTests.SpeechToTextCheck)).Ok);
        Keys.LanguageCode.Set("de");
        Assert.Contains("does not know your language", Run(nameof(InAppDiagnosticTests.SpeechToTextCheck)).UserFriendlyReason);
    }

    [Fact]
    public void HostsOfTheEngineMayAnswerWhatTheyLikeAndTheFirstOutOfReachIsNamed()
    {
        // With no hosts listed there is nothing to check, and that is neither a pass nor a
        // failure.
        Assert.True(RunHosts("").IsNotApplicable);
        string known = Keys.MirevoRegionalEndpoint.Value;
        // Here a 404 is fine, since any answer proves that the host can be reached; the checks of
        // the services above count an error as a failure.
        _backend.Faults.Add(new Fault { Path = "/", Status = 404 });
        Assert.True(RunHosts(known).Ok);
        // The first host answers and the other two do not. The reason starts with the second, the
        // first in the list that fails.
        var result = RunHosts($"{known} http://127.0.0.1:1 http://127.0.0.1:2");
        Assert.False(result.AllowsProgress);
        Assert.StartsWith("http://127.0.0.1:1 -> ", result.AdvancedReason);
    }

    [Fact]
    public void AMissingMicrophoneIsNoMatterOfPermission()
    {
        var devices = new RefusedMicrophones();
        _app.World.Services.Add(new AudioRecorder(_app.World, devices));
        var microphone = new SceneObject("Managers").Add<MVMicrophone>();
        // Asked without a device, the request cannot succeed, but this must be told as a missing
        // microphone and not as a refusal.
        Ask();
        Assert.StartsWith("We find no microphone", InAppDiagnosticTests.MicrophoneCheck().UserFriendlyReason);

        devices.Names.Add("Headset");
        // A device has appeared and nobody has asked again, so no refusal is known yet. Only the
        // next Ask, where Open gives null, brings it out.
        Assert.True(InAppDiagnosticTests.MicrophoneCheck().Ok);
        Ask();
        Assert.StartsWith("Mirevo may not use", InAppDiagnosticTests.MicrophoneCheck().UserFriendlyReason);

        void Ask()
        {
            // HasPermission is a routine that needs frames to finish, so it has to run before the
            // check reads its result.
            microphone.StartRoutine(microphone.HasPermission());
            _app.Run(0.1);
        }
    }

    private DiagnosticStatusResult RunHosts(string hosts)
    {
        // The check reads its hosts from this key, separated by spaces, so the key must be set
        // before it starts.
        Keys.EngineServiceHosts.Set(hosts);
        return Run(nameof(InAppDiagnosticTests.EngineServicesWhitelistCheck));
    }

    private DiagnosticStatusResult Run(string check) => _backend.Finish(Start(check, CancellationToken.None));

    /// <summary>
    /// Names are used because theory data shows them in the test results; a name outside the first
    /// three cases starts the check of the hosts.
    /// </summary>
    private static Task<DiagnosticStatusResult> Start(string check, CancellationToken token) => check switch
    {
        nameof(InAppDiagnosticTests.MirevoServiceCheck) => InAppDiagnosticTests.MirevoServiceCheck(token),
        nameof(InAppDiagnosticTests.CloudStoragePingCheck) => InAppDiagnosticTests.CloudStoragePingCheck(token),
        nameof(InAppDiagnosticTests.SpeechToTextCheck) => InAppDiagnosticTests.SpeechToTextCheck(token),
        _ => InAppDiagnosticTests.EngineServicesWhitelistCheck(token),
    };

    /// <summary>They can be plugged in, but the system lets nobody listen.</summary>
    private sealed class RefusedMicrophones : IAudioInput
    {
        public List<string> Names { get; } = [];

        public IReadOnlyList<string> FindNames() => Names;

        /// <summary>
        /// A listed device that gives no stream is how a refusal by the system looks to the
        /// recorder.
        /// </summary>
        public IAudioInputStream? Open(string name, int rate) => null;

        public void Dispose()
        {
        }
    }
}
