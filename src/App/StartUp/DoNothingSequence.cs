using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>Holds its node until something else ends the step.</summary>
public sealed class DoNothingSequence : Sequence
{
    protected override IEnumerator TimelineCR()
    {
        yield return Wait.While(static () => true);
    }
}

/// <summary>A step that waits for others.</summary>
public sealed class DoNothingTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add<DoNothingSequence>();
}
