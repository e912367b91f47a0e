using Mirevo.StepGraph.Files;

namespace Mirevo.StepGraph.Nodes;

/// <summary>Shows any template; the sequence on it decides what happens, and how the step is left.</summary>
public sealed class GenericStepNode : StepNode
{
    public required StepTemplate Prefab { get; set; }

    public override IEnumerable<string> Outputs => base.Outputs.Union(Prefab.Ports);

    public override IEnumerable<string> Problems => Prefab is AddonTemplate ? ["an add-on shows nothing by itself: it goes along with another step"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiatePrefabObj<Sequence>(Prefab);
    }
}
