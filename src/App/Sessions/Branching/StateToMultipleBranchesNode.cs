/*
 * Compares one state value with a list and leaves by the port of the matching position, or by
 * "exit" if the key has no value or nothing matches.
 */
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Has a way for each of several values of the session's state.</summary>
public sealed class StateToMultipleBranchesNode : StepNode
{
    public string Key { get; set; } = "";

    public List<string> Values { get; set; } = [];

    public override IEnumerable<string> Outputs => [.. Values.Select(static (_, index) => Port(index)), "exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        // IndexOf finds the first exact match, so the port of a repeated value is not reached.
        int index = ScenarioManager.Instance?.CurrentSession?.GetState(Key) is { } value ? Values.IndexOf(value) : -1;
        if (index < 0)
            MVLogger.Log("Didn’t match any values - exited via exit");
        OnExit(index < 0 ? "exit" : Port(index));
    }

    private static string Port(int index) => $"values {index}";
}
