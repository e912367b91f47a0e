using Mirevo.StepGraph;

namespace Mirevo.SceneBrowser.Screens;

/// <summary>Gives a step an add-on that is set up in code.</summary>
internal sealed class Addon(Func<StepAddon> make) : StepTemplate
{
    public override void Build(SceneObject root) => root.Add(make());
}
