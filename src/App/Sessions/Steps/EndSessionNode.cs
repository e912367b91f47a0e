using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Marks the end of a session in older graphs, and goes on. <see cref="StopSessionNode"/> ends one.</summary>
public sealed class EndSessionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        OnExit("exit");
    }
}
