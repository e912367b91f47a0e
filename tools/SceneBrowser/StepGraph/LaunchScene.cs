/*
 * Replaces the browser's scene with the application's first one, made from all deployment options,
 * and leaves everything after that to it.
 */
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Launch;

namespace Mirevo.SceneBrowser.StepGraph;

public sealed class LaunchScene : ApplicationScene
{
    public override string Name => "launch";

    public override string About => "What the application begins with: the launch graph and its messages.";

    protected override void BuildParts(World world) => world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
}
