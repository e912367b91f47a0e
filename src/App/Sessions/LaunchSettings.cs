using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions;

/// <summary>The learner's choice: a unit, where it begins and what it continues.</summary>
public sealed record LaunchSettings
{
    public required UnitInfo UnitInfo { get; init; }

    /// <summary>Null for the unit's own start.</summary>
    public CheckpointNode? CheckpointNode { get; init; }

    /// <summary>A saved session to continue.</summary>
    public Session? Session { get; init; }

    /// <summary>The learner chose to start the unit again.</summary>
    public bool IsRestart { get; init; }

    /// <summary>The unit runs from its first checkpoint to its last, without a menu between them.</summary>
    public bool PlayAllCheckpoints { get; init; }

    public string? AssignmentID { get; init; }

    /// <summary>The unit's entry in a course.</summary>
    public string? UnitID { get; init; }
}
