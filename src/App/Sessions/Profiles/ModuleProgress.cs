namespace Mirevo.Sessions.Profiles;

/// <summary>How far the learner has come with a unit, in one place of a course and for one assignment.</summary>
public sealed record ModuleProgress(string? ModuleID, string? UnitID, string? AssignmentID)
{
    /// <summary>0 to 100.</summary>
    public float PercentageComplete { get; set; }

    public bool IsSkipped { get; set; }

    public bool Started => PercentageComplete > 0;

    public bool Completed => PercentageComplete >= 100;
}
