namespace Mirevo.Voice.Diagnostics;

public enum DiagnosticStatus
{
    Pass,
    Fail,
    NotApplicable,
}

/// <summary>What a check found.</summary>
/// <param name="UserFriendlyReason">Tells learners what is wrong and what they can do; null if nothing is.</param>
/// <param name="AdvancedReason">For support.</param>
public readonly record struct DiagnosticStatusResult(DiagnosticStatus Status, string? UserFriendlyReason, string? AdvancedReason)
{
    public bool Ok => Status == DiagnosticStatus.Pass;

    public bool AllowsProgress => Status != DiagnosticStatus.Fail;

    public bool IsNotApplicable => Status == DiagnosticStatus.NotApplicable;

    public static DiagnosticStatusResult Pass() => new(DiagnosticStatus.Pass, null, null);

    public static DiagnosticStatusResult Fail(string? reason, string? advancedReason = null) =>
        new(DiagnosticStatus.Fail, reason, advancedReason);

    public static DiagnosticStatusResult NotApplicable(string? reason, string? advancedReason = null) =>
        new(DiagnosticStatus.NotApplicable, reason, advancedReason);
}
