using System.Diagnostics;
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Launch;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>From the start of the application to the first choice, for a learner who passes over logo and questions.</summary>
public sealed class MenuReady : Benchmark
{
    public override string Name => "menu-ready";

    public override double Measure()
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
        Log.Sink = static _ => { };
        try
        {
            return Start(ApplicationFolders.Below(folder));
        }
        finally
        {
            Log.Sink = null;
            Directory.Delete(folder, recursive: true);
        }
    }

    private static double Start(ApplicationFolders folders)
    {
        long start = Stopwatch.GetTimestamp();
        using var host = new Host(new WindowOptions { Offscreen = true });
        ApplicationCore.AddTo(host.World, folders, new LaunchContext { Arguments = [] });
        host.World.Services.Add(new LocalBackend(folders));
        host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        RunMemory.Current.Note(LogoSequence.Shown);
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        UserProfileManager.Instance!.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
        while (host.World.Scenes.Find<CategorySelectionUI>() is null)
            host.RunFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
