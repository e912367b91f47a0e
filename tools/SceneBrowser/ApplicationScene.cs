using Mirevo.Core;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Launch;
using Mirevo.SceneStaging;
using Mirevo.SceneStaging.Rig;
using Mirevo.UI;

namespace Mirevo.SceneBrowser;

/// <summary>A scene with parts of the application. What they store goes with the browser.</summary>
public abstract class ApplicationScene : DemoScene
{
    public sealed override void Build(World world)
    {
        // The browser opens one scene after the other in the same world.
        if (world.Services.Find<TemporaryFolder>() is null)
        {
            var folder = world.Services.Add(new TemporaryFolder());
            ApplicationCore.AddTo(world, ApplicationFolders.Below(folder.Path), new LaunchContext { Arguments = [] });
            world.Services.Add<IErrorScreen>(new ErrorDialogs());
        }
        BuildParts(world);
    }

    protected abstract void BuildParts(World world);

    /// <summary>The room behind the menus, and a view of it.</summary>
    protected static Backdrop AddBackdrop()
    {
        new SceneObject("Learner").Add<PlayerRigManager>();
        ScreenFade.Active!.Amount = 0;
        return new SceneObject("Backdrop").Add<Backdrop>();
    }

    private sealed class TemporaryFolder : IDisposable
    {
        public string Path { get; } = Directory.CreateTempSubdirectory("mirevo-scenes-").FullName;

        public void Dispose() => Directory.Delete(Path, recursive: true);
    }
}
