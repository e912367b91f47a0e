using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Has a way for each round of a loop, "0", "1" and so on, all of which lead back to it, and "loopDone".</summary>
public sealed class ForeachNode : StepNode
{
    private const string LoopDone = "loopDone";

    public int LoopLength { get; set; }

    public override IEnumerable<string> Outputs => [.. Enumerable.Range(0, LoopLength).Select(static round => $"{round}"), LoopDone];

    public override void OnEnter()
    {
        base.OnEnter();
        var rounds = Stay.InUnit.Get<LoopRounds>();
        int round = rounds.GetValueOrDefault(this);
        bool isDone = round == LoopLength;
        rounds[this] = isDone ? 0 : round + 1;
        OnExit(isDone ? LoopDone : $"{round}");
    }
}
