using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Sessions;
using Mirevo.Sessions.Packs;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>The whole application in a window that nobody sees, with files of its own.</summary>
internal sealed class LaunchedApplication : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
    private readonly ManualTime? _time;
    private readonly Host _host;

    /// <param name="time">Goes on with each frame. Without it, time is that of the computer.</param>
    public LaunchedApplication(ManualTime? time = null)
    {
        _time = time;
        Log.Sink = static _ => { };
        _host = new Host(new WindowOptions { Offscreen = true }, time);
        var folders = ApplicationFolders.Below(_folder);
        ApplicationCore.AddTo(_host.World, folders, new LaunchContext { Arguments = [] });
        _host.World.Services.Add(new LocalBackend(folders));
        _host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        _host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
    }

    public World World => _host.World;

    /// <summary>Loads a unit, as the menu does after a choice.</summary>
    public static async Task Choose(string unit)
    {
        await AddressablesManager.Current.LoadCatalogAsync();
        var chosen = ScenarioManager.Instance!.GetUnitInfoByID(unit)!;
        await AddressablesManager.Current.DownloadForPlayAsync(chosen);
        await AddressablesManager.Current.LoadForPlayAsync(chosen);
        ScenarioManager.Instance!.SetLaunchSettings(chosen, null, null);
    }

    public void RunFrame(double seconds)
    {
        _time?.Advance(seconds);
        _host.RunFrame();
    }

    public void Dispose()
    {
        _host.Dispose();
        Log.Sink = null;
        Directory.Delete(_folder, recursive: true);
    }
}
