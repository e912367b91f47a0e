using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StepGraph;

/// <summary>Gives a step an add-on that the test has set up.</summary>
internal sealed class MadeAddon(StepAddon addon) : StepTemplate
{
    public override void Build(SceneObject root) => root.Add(addon);
}
