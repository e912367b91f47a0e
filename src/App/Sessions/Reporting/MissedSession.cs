using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>A play-through whose start or newest state did not reach the backend.</summary>
internal sealed class MissedSession
{
    public required PostSessionRequest Start { get; init; }

    /// <summary>Null until the backend has answered.</summary>
    public string? ID { get; set; }

    /// <summary>The newest state, as <see cref="Session.ToJson"/> writes it; null until there is one to send.</summary>
    public string? Snapshot { get; set; }

    public List<Event> Events { get; init; } = [];

    /// <summary>For a session that the backend knows, but not how far it is.</summary>
    public static MissedSession Of(Session session, string snapshot) => new()
    {
        Start = new PostSessionRequest(
            session.UserID, session.ScenarioID!, session.Platform!, session.ClassLearnerID, session.AssignmentID, session.UnitID,
            session.Skipped),
        ID = session.ID,
        Snapshot = snapshot,
    };

    /// <summary>The same learner plays the same unit in the same place.</summary>
    public bool IsOfSameUnit(PostSessionRequest other) =>
        !string.IsNullOrEmpty(Start.User)
        && (Start.User, Start.Module, Start.Unit, Start.Assignment) == (other.User, other.Module, other.Unit, other.Assignment);

    /// <summary>The snapshot was made before the session had its id.</summary>
    public string? SnapshotWithID()
    {
        try
        {
            if (Snapshot is null)
                return null;
            var session = Session.FromJson(Snapshot);
            session.ID = ID;
            return Session.ToJson(session);
        }
        catch (JsonException)
        {
            return Snapshot;
        }
    }
}
