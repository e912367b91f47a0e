using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>The report of what the learner answered.</summary>
public sealed class DynamicAnalyticsTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<DynamicAnalyticsSequence>();
}
