/*
 * Tests a list of conditions in order and leaves by the port of the first that holds, or by
 * "elseExit". Each condition reads its value from the session's state or the current customisation
 * and hands it to ComparisonType.Compare. Ports are named by position, so moving a condition in
 * the list also changes which port it uses.
 */
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Branching;

/// <summary>Goes the way of the first condition that holds. One that cannot be evaluated is logged and counts as false.</summary>
public sealed class IfElseChainNode : StepNode
{
    public enum SourceType
    {
        State,
        Customisation,
    }

    public List<IfCondition> Conditions { get; set; } = [];

    public override IEnumerable<string> Outputs => [.. Conditions.Select(static (_, index) => Port(index)), "elseExit"];

    public override void OnEnter()
    {
        base.OnEnter();
        // Stops at the first match: if conditions 0 to 2 give false, true, true, the result is 1
        // and condition 2 is not evaluated. An empty list gives -1.
        int first = Enumerable.Range(0, Conditions.Count).FirstOrDefault(Holds, -1);
        OnExit(first < 0 ? "elseExit" : Port(first));
    }

    private static string Port(int index) => $"conditions {index}";

    private bool Holds(int index)
    {
        try
        {
            return Conditions[index].Holds();
        }
        catch (Exception error)
        {
            MVLogger.Error("Steps", $"IfElseChainNode '{Name}': Error evaluating condition {index}: {error.Message}");
            return false;
        }
    }

    public sealed record IfCondition
    {
        public SourceType SourceType { get; init; }

        public required string Key { get; init; }

        public ComparisonType ComparisonType { get; init; }

        /// <summary>May hold placeholders.</summary>
        public string Value { get; init; } = "";

        public bool Holds()
        {
            string? value = SourceType == SourceType.State
                ? ScenarioManager.Instance?.CurrentSession?.GetState(Key)
                : CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(Key);
            // Compare gives null when IsLesser or IsGreater meets a text that is no number, such
            // as "abc" < "5". The exception then ends in the catch above, which lets the chain go
            // on.
            return ComparisonType.Compare(value, StateManagement.GetStateString(Value)) ?? throw new InvalidOperationException(
                $"IfElseChainNode: Could not evaluate condition for key '{Key}' with comparison '{ComparisonType}'");
        }
    }
}
