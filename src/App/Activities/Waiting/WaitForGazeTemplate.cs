/*
 * Builds a scene with just the gaze sequence, whose properties still have their defaults.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Waiting;

public sealed class WaitForGazeTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<WaitForGazeSequence>();
}
