using System.Runtime.CompilerServices;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.StartUp;

namespace Mirevo.App.Tests;

/// <summary>The application without window, sound or network: files in a folder of its own, time set by the test.</summary>
public sealed class TestApp : IDisposable
{
    private const int MostFrames = 25_000;

    /// <param name="arguments">The process arguments.</param>
    public TestApp(params string[] arguments)
    {
        Log.Sink = line =>
        {
            lock (Lines)
                Lines.Add(line);
        };
        World = Start(arguments);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("mirevo-test-").FullName;

    public ManualTime Time { get; } = new();

    public World World { get; private set; }

    /// <summary>What was reported so far.</summary>
    public List<LogLine> Lines { get; } = [];

    /// <summary>The error popups that were shown so far.</summary>
    public List<ErrorPopup> Errors { get; } = [];

    /// <summary>What <see cref="Launch"/> chooses from.</summary>
    public List<DeploymentOptions> Deployments { get; } = [.. DeploymentOptions.LoadAll()];

    /// <summary>Ends the application and starts it again, as a new process would.</summary>
    public void Restart(params string[] arguments)
    {
        World.Dispose();
        World = Start(arguments);
    }

    /// <summary>Opens the first scene. Tests of single services do without.</summary>
    public void Launch() => World.Scenes.Replace(FirstScene.Make(Deployments));

    /// <summary>The same for a learner whom nothing is asked at the start.</summary>
    public void LaunchForRegular()
    {
        Launch();
        RunMemory.Current.Note(LogoSequence.Shown);
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        var profiles = UserProfileManager.Instance!;
        profiles.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
        profiles.UserProfile.CompletedOnboarding = true;
        profiles.SaveToDevice();
    }

    public void RunFrame(double seconds = 1 / 60.0)
    {
        Time.Advance(seconds);
        World.RunFrame();
    }

    /// <summary>Runs frames for some time of the application's clock.</summary>
    public void Run(double seconds)
    {
        for (double end = World.Clock.UnscaledTime + seconds - 1e-6; World.Clock.UnscaledTime < end;)
            RunFrame();
    }

    /// <summary>
    /// Runs frames until it is so. Background work ignores the test's clock, hence the limit: half a minute, or longer where
    /// others keep the machine busy.
    /// </summary>
    public void RunUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (int frames = 0; !condition(); frames++)
        {
            if (frames == MostFrames)
            {
                throw new TimeoutException(
                    $"{MostFrames} frames passed, and still not: {what}\nThe log ends so:\n{string.Join('\n', Lines.TakeLast(20))}");
            }
            RunFrame();
            Thread.Sleep(1); // Keeps the application's clock from racing ahead of background work.
        }
    }

    /// <summary>Fails if an exception was logged, unless the test let the world run on after errors.</summary>
    public void Dispose()
    {
        World.Dispose();
        Log.Sink = null;
        Directory.Delete(Folder, recursive: true);
        if (World.StopsOnErrors)
            Assert.DoesNotContain(Lines, static line => line.Error is not null);
    }

    private World Start(string[] arguments)
    {
        if (World.IsOnThisThread)
            World.Current.Dispose(); // A test before this one failed while it was being set up.
        var world = new World(Time) { StopsOnErrors = true };
        ApplicationCore.AddTo(world, ApplicationFolders.Below(Folder), new LaunchContext { Arguments = arguments });
        world.Services.Add<IErrorScreen>(new ErrorList(Errors));
        Keys.LanguageCode.Set("en", Layer.Static);
        return world;
    }

    private sealed class ErrorList(List<ErrorPopup> shown) : IErrorScreen
    {
        public void Show(ErrorPopup popup) => shown.Add(popup);
    }
}
