namespace Mirevo.StepGraph.Nodes;

/// <summary>Decides as soon as it is entered, and goes one of two ways.</summary>
public abstract class TwoWayNode : StepNode
{
    private const string TrueExit = "trueExit";
    private const string FalseExit = "falseExit";

    public override IEnumerable<string> Outputs => [TrueExit, FalseExit];

    public override void OnEnter()
    {
        base.OnEnter();
        OnExit(Decide() ? TrueExit : FalseExit);
    }

    protected abstract bool Decide();
}
