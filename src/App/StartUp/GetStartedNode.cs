using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>Leads those who coach, those who learn and those who only look around to different steps.</summary>
public sealed class GetStartedNode : StepNode
{
    public StepTemplate Prefab { get; set; } = new GetStartedTemplate();

    public override IEnumerable<string> Outputs => GetStartedSequence.Ways;

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiatePrefabObj<Sequence>(Prefab);
    }
}
