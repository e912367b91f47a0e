namespace Mirevo.Sessions.Reporting;

internal sealed record PostSessionRequest(
    string? User, string Module, string DeviceType, string? ClassLearner, string? Assignment, string? Unit, bool Skipped)
{
    public static string Url() => "sessions";

    /// <summary>The same learner plays the same unit in the same place.</summary>
    public bool IsOfSameUnit(PostSessionRequest other) =>
        (User, Module, Unit, Assignment) == (other.User, other.Module, other.Unit, other.Assignment);
}

internal sealed record PostSessionResponse(string? SessionID);

/// <summary>A checkpoint sends a snapshot; skipping a unit sends only that.</summary>
internal sealed record PostSessionStateRequest(string? Snapshot, bool Skipped)
{
    public static string Url(string sessionID) => $"sessions/{Uri.EscapeDataString(sessionID)}/state";
}

internal sealed record PostSessionEventRequest(string DeviceType, string SessionID, IReadOnlyList<Event> Events)
{
    public static string Url() => "events/";
}
