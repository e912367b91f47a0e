using Mirevo.StepGraph;

namespace Mirevo.Selection;

/// <summary>The main menu. What the learner chooses is ready to be started afterwards.</summary>
public sealed class ContentSelectionTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<ContentSelectionSequence>();
}
