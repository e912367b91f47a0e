/*
 * Chooses between two ways by the customisation ID that UnitOffer.Select stored in ContentTracker,
 * which is null for a unit without an assignment.
 */
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Asks whether the learner gets the unit as somebody customised it.</summary>
public sealed class CustomisationIDBranchNode : TwoWayNode
{
    public enum ComparisonType
    {
        Equals,
        IsNullOrEmpty,
    }

    public ComparisonType Type { get; set; }

    public string Value { get; set; } = "";

    protected override bool Decide()
    {
        string? selected = ContentTracker.Current.SelectedCustomisationID;
        // Value matters only for Equals, which is exact and case-sensitive.
        return Type == ComparisonType.Equals ? selected == Value : string.IsNullOrEmpty(selected);
    }
}
