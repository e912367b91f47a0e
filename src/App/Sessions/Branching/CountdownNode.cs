using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Ends a loop at the last of so many rounds: "isNotZero" leads back into it, and "exit" out.</summary>
public sealed class CountdownNode : StepNode
{
    private const string IsNotZero = "isNotZero";

    /// <summary>A number or a placeholder. Read when a loop begins.</summary>
    public string Count { get; set; } = "";

    public override IEnumerable<string> Outputs => [IsNotZero, "exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        var rounds = Stay.InUnit.Get<LoopRounds>();
        int left = (rounds.TryGetValue(this, out int known) ? known : StateManagement.GetStateInt(Count)) - 1;
        if (left > 0)
            rounds[this] = left;
        else
            rounds.Remove(this);
        OnExit(left > 0 ? IsNotZero : "exit");
    }
}
