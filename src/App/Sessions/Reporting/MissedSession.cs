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

    /// <summary>Whether the learner leaves the unit out, if the backend has to hear that; null if not.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool? Skipped { get; set; }

    /// <summary>Somebody else is sending it right now. It waits here only in case that this never ends.</summary>
    [JsonIgnore]
    public bool IsOnTheWay { get; set; }

    /// <summary>There is nothing left that the backend does not know.</summary>
    [JsonIgnore]
    public bool IsDone => (ID, Snapshot, Skipped, Events.Count) is (not null, null, null, 0);

    /// <summary>For a session that the backend knows, but not how far it is.</summary>
    public static MissedSession Of(Session session, string? snapshot) => new()
    {
        Start = new PostSessionRequest(
            session.UserID, session.ScenarioID!, session.Platform!, session.ClassLearnerID, session.AssignmentID, session.UnitID,
            session.Skipped),
        ID = session.ID,
        Snapshot = snapshot,
    };

    /// <summary>Of somebody who is known by name: without an account, there may be several.</summary>
    public bool IsOfSameUnit(PostSessionRequest other) => !string.IsNullOrEmpty(Start.User) && Start.IsOfSameUnit(other);

    /// <summary>The snapshot was made before the session had its id.</summary>
    public string? SnapshotWithID() => Read() is { } session ? Session.ToJson(session) : Snapshot;

    /// <summary>The session as it was when the snapshot was made, with its id; null if there is none.</summary>
    public Session? Read()
    {
        try
        {
            if (Snapshot is null)
                return null;
            var session = Session.FromJson(Snapshot);
            session.ID = ID;
            return session;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
