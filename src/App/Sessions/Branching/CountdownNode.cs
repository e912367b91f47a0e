using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Ends a loop at the last of so many rounds: "isNotZero" leads back into it, and "exit" out.</summary>
public sealed class CountdownNode : StepNode
{
    private const string IsNotZero = "isNotZero";

    private int? _roundsLeft;

    /// <summary>A number or a placeholder. Read when a loop begins.</summary>
    public string Count { get; set; } = "";

    public override IEnumerable<string> Outputs => [IsNotZero, "exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        int left = (_roundsLeft ?? StateManagement.GetStateInt(Count)) - 1;
        _roundsLeft = left > 0 ? left : null;
        OnExit(left > 0 ? IsNotZero : "exit");
    }
}
