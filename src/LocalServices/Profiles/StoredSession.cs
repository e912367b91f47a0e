using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Profiles;

/// <summary>A session as the database has it.</summary>
internal sealed record StoredSession
{
    private static readonly JsonSerializerOptions _writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public required string ID { get; init; }

    public required string Module { get; init; }

    /// <summary>Empty outside a course, as the assignment is.</summary>
    public required string Unit { get; init; }

    public required string Assignment { get; init; }

    /// <summary>The session as the application has sent it last; null before that.</summary>
    public string? Snapshot { get; init; }

    /// <summary>The learner leaves the unit out.</summary>
    public bool Skipped { get; init; }

    public UnitProgress Progress => field == default ? field = ReadProgress(Snapshot) : field;

    /// <summary>What is no session has not begun.</summary>
    public static UnitProgress ReadProgress(string? snapshot)
    {
        try
        {
            var sent = JsonSerializer.Deserialize<Sent>(snapshot ?? "{}", JsonSerializerOptions.Web) ?? new Sent();
            var completed = (sent.PassedCheckpoints ?? []).OfType<Checkpoint>().Where(static one => one.Complete);
            return new UnitProgress(
                sent.StartDateTime.ToUniversalTime(),
                sent.RestartDateTime?.ToUniversalTime(),
                UnitProgress.Add(completed.Select(static one => (one.ModulePercentage, one.PercentageType == 1))),
                sent.Completed,
                sent.SecondsPlayed);
        }
        catch (JsonException)
        {
            return default;
        }
    }

    /// <summary>How far the learner is with a unit, as the application reads it.</summary>
    /// <param name="sessions">All of the unit. What was said last comes last.</param>
    /// <returns>Null if there is nothing to tell.</returns>
    public static string? Summarise(IReadOnlyList<StoredSession> sessions, DateTime now)
    {
        var last = sessions[^1];
        var sent = sessions.Where(static one => one.Snapshot is not null).ToList();
        if (sent.Count == 0)
            return last.Skipped ? last.Describe() : null;
        string snapshot = UnitProgress.Choose(sent, static one => one.Progress, now).Snapshot!;
        // A computer that does not know the restart may be further in what came before it.
        var restart = sent.Max(one => one.Progress.Restart is { } time && time <= now ? time : (DateTime?)null);
        try
        {
            if (JsonNode.Parse(snapshot) is not JsonObject session)
                return snapshot;
            session["skipped"] = last.Skipped;
            if (restart is not null)
                session["restartDateTime"] = restart;
            return session.ToJsonString(_writing);
        }
        catch (JsonException)
        {
            return snapshot;
        }
    }

    private static string? NullIfEmpty(string text) => text.Length == 0 ? null : text;

    private string Describe() => JsonSerializer.Serialize(new
    {
        ID,
        scenarioID = Module,
        unitID = NullIfEmpty(Unit),
        assignmentID = NullIfEmpty(Assignment),
        skipped = Skipped,
    });

    private sealed record Sent
    {
        public DateTime StartDateTime { get; init; }

        public DateTime? RestartDateTime { get; init; }

        public bool Completed { get; init; }

        public float SecondsPlayed { get; init; }

        public List<Checkpoint?>? PassedCheckpoints { get; init; }
    }

    private sealed record Checkpoint(float ModulePercentage, bool Complete, int PercentageType);
}
