using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Has a way for each round of a loop, "0", "1" and so on, all of which lead back to it, and "loopDone".</summary>
public sealed class ForeachNode : StepNode
{
    private const string LoopDone = "loopDone";

    private int _round;

    public int LoopLength { get; set; }

    public override IEnumerable<string> Outputs => [.. Enumerable.Range(0, LoopLength).Select(static round => $"{round}"), LoopDone];

    public override void OnEnter()
    {
        base.OnEnter();
        bool isDone = _round == LoopLength;
        string port = isDone ? LoopDone : $"{_round}";
        _round = isDone ? 0 : _round + 1;
        OnExit(port);
    }
}
