using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Launch;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class LaunchScene : DemoScene
{
    public override string Name => "launch";

    public override string About => "What the application begins with: the launch graph and its messages.";

    public override void Build(World world)
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-scenes-").FullName;
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder), new LaunchContext { Arguments = [] });
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
    }
}
