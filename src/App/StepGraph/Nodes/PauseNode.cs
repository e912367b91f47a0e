namespace Mirevo.StepGraph.Nodes;

/// <summary>Lets some time pass between two steps.</summary>
public sealed class PauseNode : StepNode
{
    /// <summary>Seconds of game time.</summary>
    public float Duration { get; set; } = 2;

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequence<PauseSequence>().Duration = Duration;
    }
}
