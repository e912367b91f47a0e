/*
 * Puts one ChangeStagingSequence on the step's root, with DelayBeforeContinuing set to 0.5.
 */
using Mirevo.StepGraph;

namespace Mirevo.SceneStaging.Steps;

/// <summary>A change of scene.</summary>
public sealed class StagingTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add(new ChangeStagingSequence { DelayBeforeContinuing = 0.5f });
}
