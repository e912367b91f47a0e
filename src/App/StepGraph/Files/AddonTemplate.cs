namespace Mirevo.StepGraph.Files;

/// <summary>Makes an add-on anew for each visit of its step.</summary>
internal sealed class AddonTemplate(StepAddon sample, Func<StepAddon> make) : StepTemplate
{
    public override IEnumerable<string> Ports => sample.Ports;

    public override IEnumerable<string> Problems => sample.Problems;

    public override void Build(SceneObject root) => root.Add(make());
}
