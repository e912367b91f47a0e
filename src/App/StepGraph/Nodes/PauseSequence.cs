/*
 * Lets Duration pass without showing anything; the inherited run then closes the step and leaves
 * its node.
 */
using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.StepGraph.Nodes;

public sealed class PauseSequence : Sequence
{
    /// <summary>Seconds of game time.</summary>
    public float Duration { get; set; }

    protected override IEnumerator TimelineCR()
    {
        yield return Wait.Seconds(Duration);
    }
}
