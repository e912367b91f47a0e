namespace Mirevo.Sessions.Saving;

/// <summary>Names a saved session: a unit can be played for several assignments, and stand in a course several times.</summary>
public readonly record struct LocalSessionID(string? ScenarioID, string? AssignmentID, string? UnitID)
{
    public string Value => $"{ScenarioID}-{AssignmentID}-{UnitID}";

    public static implicit operator string(LocalSessionID id) => id.Value;

    public static LocalSessionID Of(Session session) => new(session.ScenarioID, session.AssignmentID, session.UnitID);

    public override string ToString() => Value;
}
