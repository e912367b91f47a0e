using Mirevo.StepGraph;

namespace Mirevo.Roleplay.Coaching;

/// <summary>Where learners choose their coach.</summary>
public sealed class AICoachSelectionTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<AICoachSelectionSequence>();
}
