using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Dialogs.Recording;

/// <summary>A recorded conversation as a whole: the file "dialogSessionData.json".</summary>
public sealed record DialogSessionData
{
    public string SessionId { get; init; } = "";

    /// <summary>What the conversation was.</summary>
    public string DialogId { get; init; } = "";

    public string UserId { get; init; } = "";

    public DateTime RecordedAt { get; init; }

    public List<DialogTurnMetadata> Turns { get; init; } = [];
}

/// <summary>An entry in the list of a conversation's turns.</summary>
public sealed record DialogTurnMetadata
{
    public string TurnId { get; init; } = "";

    public DialogTurnType TurnType { get; init; }

    public float StartTime { get; init; }

    public float Duration { get; init; }

    public DateTime RecordedAt { get; init; }
}

internal sealed record UserTurnFile
{
    public string TurnId { get; init; } = "";

    public DialogTurnType TurnType { get; init; }

    [JsonProperty(Required = Required.Always)]
    public float StartTime { get; init; }

    [JsonProperty(Required = Required.Always)]
    public float Duration { get; init; }

    [JsonProperty(Required = Required.Always)]
    public DateTime RecordedAt { get; init; }

    public string? Transcript { get; init; }

    /// <summary>All that was measured; there may be no such file.</summary>
    public string DataFileName { get; init; } = "";

    public string AudioFileName { get; init; } = "";
}

internal sealed record CharacterTurnFile
{
    public string TurnId { get; init; } = "";

    public DialogTurnType TurnType { get; init; }

    [JsonProperty(Required = Required.Always)]
    public float StartTime { get; init; }

    [JsonProperty(Required = Required.Always)]
    public float Duration { get; init; }

    [JsonProperty(Required = Required.Always)]
    public DateTime RecordedAt { get; init; }

    public string CharacterName { get; init; } = "";

    public CharacterType CharacterType { get; init; }

    public SerializableSpeechPart? SpeechPartData { get; init; }

    /// <summary>Empty for a turn without sound.</summary>
    public string AudioFileName { get; init; } = "";
}

/// <summary>What replays read of the file with all that was measured of an answer.</summary>
internal sealed record UserDataFile
{
    public JObject? TranscriptMetric { get; init; }

    public Avatars.Motion.CaptureSession? Motion { get; init; }
}
