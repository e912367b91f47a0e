namespace Mirevo.StepGraph.Nodes;

/// <summary>Shows any template; the sequence on it decides what happens, and how the step is left.</summary>
public sealed class GenericStepNode : StepNode
{
    public required StepTemplate Prefab { get; set; }

    public override IEnumerable<string> Outputs => base.Outputs.Union(Prefab.Ports);

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiatePrefabObj<Sequence>(Prefab);
    }
}
