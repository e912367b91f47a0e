using Mirevo.Sessions.Profiles;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions;

/// <summary>
/// One play-through of a unit by one learner, and the texts that its steps share. Changes last beyond this run only once
/// somebody saves it.
/// </summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed partial class Session
{
    public const int CURRENT_VERSION = 2;

    // Null stands for an empty list, too.
    private static readonly JsonSerializerSettings _reading = new() { NullValueHandling = NullValueHandling.Ignore };

    /// <summary>Given by the backend; null until it answered.</summary>
    [JsonProperty("ID")]
    public string? ID { get; set; }

    /// <summary>The learner chose to leave the unit out.</summary>
    public bool Skipped { get; set; }

    public string? ScenarioID { get; set; }

    /// <summary>The unit's entry in a course.</summary>
    public string? UnitID { get; set; }

    public string? AssignmentID { get; set; }

    public string? UserID { get; set; }

    public bool Started { get; set; }

    public bool Completed { get; set; }

    public string? ClassLearnerID { get; set; }

    public string? DeviceID { get; set; }

    public string? BuildVersion { get; set; }

    public string? Platform { get; set; }

    public string? Locale { get; set; }

    public DateTime StartDateTime { get; set; }

    /// <summary>When the learner last chose to start the unit again: whatever began before that is over. Null if they never did.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public DateTime? RestartDateTime { get; set; }

    public DateTime CompleteDateTime { get; set; }

    public float SecondsPlayed { get; set; }

    /// <summary>Always null; the backend expects the member.</summary>
    public string? AvatarUsed { get; set; }

    /// <summary>Which of several variants of the unit the learner gets.</summary>
    public string? SegmentationGroup { get; set; }

    /// <summary>In the order in which they were first passed.</summary>
    public List<CheckpointStatus> PassedCheckpoints { get; set; } = [];

    /// <summary>How often the session was started again.</summary>
    public int Resumes { get; set; }

    public List<JournalSection> ReceivedJournalSections { get; set; } = [];

    public int GeneratedJournalsSectionsCount { get; set; }

    public int GeneratedJournalsCount { get; set; }

    /// <summary>What the state was when each checkpoint was reached, by their ids. Null before the first one.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    private Dictionary<string, Dictionary<string, string?>>? StateBefore { get; set; }

    [JsonProperty]
    private Dictionary<string, string?> State { get; set; } = [];

    /// <summary>Version of this record's layout. What lacks it is of the first one.</summary>
    public int Version { get; set; } = 1;

    [JsonProperty("LastPassedCheckpoint")]
    public string? LastPassedCheckpoint { get; set; }

    /// <summary>Where the learner is.</summary>
    [JsonProperty("CurrentCheckpointID")]
    public string? CurrentCheckpointID { get; set; }

    /// <summary>Seconds within the minute, as the backend has always got them; not the whole time.</summary>
    [JsonProperty("Duration")]
    public float Duration => ((Completed ? CompleteDateTime : StoredTime.Now) - StartDateTime).Seconds;

    /// <summary>A new one, for whoever uses the application now.</summary>
    public static Session ForLearner(string scenarioID, string? unitID, string? assignmentID) => new()
    {
        ScenarioID = scenarioID,
        UnitID = unitID,
        AssignmentID = assignmentID,
        UserID = UserProfileManager.Instance?.UserProfile.ID,
        Locale = AppSettings.CurrentLanguageCode,
        StartDateTime = StoredTime.Now,
        DeviceID = AppSettings.DeviceID,
        Platform = AppSettings.Platform.ToString(),
        BuildVersion = AppSettings.BuildVersion,
        Version = CURRENT_VERSION,
    };

    public static string ToJson(Session session) => JsonConvert.SerializeObject(session);

    /// <summary>Text that is no session throws a <see cref="JsonException"/>.</summary>
    public static Session FromJson(string json) => JsonConvert.DeserializeObject<Session>(json, _reading)
        ?? throw new JsonSerializationException("The session is empty.");
}
