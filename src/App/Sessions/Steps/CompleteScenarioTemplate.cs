using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Sums a unit up and closes it. The unit's terms "summaryHeader" and so on say what there is to read.</summary>
public sealed class CompleteScenarioTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<CompleteScenarioSequence>();
}
