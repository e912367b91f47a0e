using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp;
using Mirevo.UI;

namespace Mirevo.Benchmarks;

/// <summary>The whole application at its first choice, for a learner who passes over logo and questions.</summary>
internal sealed class OpenMenu : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
    private readonly ManualTime? _time;
    private readonly Host _host;

    /// <param name="time">Goes on with each frame. Without it, time is that of the computer.</param>
    public OpenMenu(ManualTime? time = null)
    {
        _time = time;
        Log.Sink = static _ => { };
        _host = new Host(new WindowOptions { Offscreen = true }, time);
        var folders = ApplicationFolders.Below(_folder);
        ApplicationCore.AddTo(_host.World, folders, new LaunchContext { Arguments = [] });
        _host.World.Services.Add(new LocalBackend(folders));
        _host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        _host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        RunMemory.Current.Note(LogoSequence.Shown);
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        var profiles = UserProfileManager.Instance!;
        profiles.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
        profiles.UserProfile.CompletedOnboarding = true;
        profiles.SaveToDevice(); // For when the menu opens again after a unit.
        while (!IsOpen)
            RunFrame();
    }

    public bool IsOpen => _host.World.Scenes.Find<CategorySelectionUI>() is not null;

    public void RunFrame(double seconds = 1 / 60.0)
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
