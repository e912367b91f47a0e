using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Scripts;

/// <summary>Which values of the session's state go along with a learning event.</summary>
public sealed record ActivityEventsBank : DataRecord
{
    public List<ActivityEventsPayload> Payloads { get; init; } = [];

    /// <summary>Null if there is none.</summary>
    public ActivityEventsPayload? GetPayload(string id) => Payloads.Find(payload => payload.ID == id);
}

public sealed record ActivityEventsPayload(string ID, string[] States);
