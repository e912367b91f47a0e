using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Compares a text of the session's state, or evaluates an expression over all of them.</summary>
public class StateBranchNode : TwoWayNode
{
    public bool UseExpression { get; set; }

    /// <summary>Such as "hasCar and not (isLate xor isTired)".</summary>
    public string Expression { get; set; } = "";

    public string Key { get; set; } = "";

    public ComparisonType Type { get; set; }

    /// <summary>May hold placeholders.</summary>
    public string Value { get; set; } = "";

    public override IEnumerable<string> Problems => UseExpression && !LogicExpression.IsValid(Expression)
        ? [$"\"{Expression}\" is no logic expression"]
        : [];

    protected static Session? Session => ScenarioManager.Instance?.CurrentSession;

    protected override bool Decide()
    {
        if (UseExpression)
            return LogicExpression.IsTrue(Expression, Session?.GetStates() ?? new Dictionary<string, string?>());
        SetValues(out string? compareValue, out string valueState);
        return Type.Compare(compareValue, valueState) ?? throw new InvalidOperationException(
            $"Invalid evaluation: {Type} of \"{Key}\""); // The value may be the learner's own words.
    }

    /// <param name="compareValue">What is compared.</param>
    /// <param name="valueState">What the author compares it with.</param>
    protected virtual void SetValues(out string? compareValue, out string valueState) =>
        (compareValue, valueState) = (Session?.GetState(Key), StateManagement.GetStateString(Value));
}

/// <summary>Compares a value of the unit's customisation.</summary>
public sealed class CustomisationStateBranchNode : StateBranchNode
{
    protected override void SetValues(out string? compareValue, out string valueState)
    {
        base.SetValues(out _, out valueState);
        compareValue = CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(Key);
    }
}
