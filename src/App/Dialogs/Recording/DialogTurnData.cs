using Mirevo.Avatars.Motion;
using Mirevo.Engine.Audio;
using Mirevo.SceneStaging.Slides;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Mirevo.Dialogs.Recording;

/// <summary>Who speaks.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum DialogTurnType
{
    /// <summary>The learner.</summary>
    User,
    Character,
}

[JsonConverter(typeof(StringEnumConverter))]
public enum CharacterType
{
    Avatar,

    /// <summary>Somebody in the audience.</summary>
    LODAvatar,
}

/// <summary>What somebody said in one go. Each lies in a file of its own, with sound and movement beside it.</summary>
public abstract record DialogTurnData
{
    /// <summary>Puts what all turns have before the rest.</summary>
    private const int First = -2;

    [JsonProperty(Order = First)]
    public string TurnId { get; init; } = "";

    [JsonProperty(Order = First)]
    public abstract DialogTurnType TurnType { get; }

    /// <summary>Seconds since the application's start.</summary>
    [JsonProperty(Order = First, Required = Required.Always)]
    public float StartTime { get; init; }

    /// <summary>Seconds.</summary>
    [JsonProperty(Order = First, Required = Required.Always)]
    public float Duration { get; set; }

    [JsonProperty(Order = First, Required = Required.Always)]
    public DateTime RecordedAt { get; init; }
}

public sealed record UserDialogTurnData : DialogTurnData
{
    public override DialogTurnType TurnType => DialogTurnType.User;

    public string Transcript { get; set; } = "";

    /// <summary>All that was measured of the answer. There is no such file if nothing was.</summary>
    public string DataFileName => $"user_data_{TurnId}.json";

    public string AudioFileName => $"user_audio_{TurnId}.wav";

    /// <summary>When which page showed; null for an answer without slides.</summary>
    public SlideTimingsSession? SlideTimings { get; set; }

    public string? SlidesDocumentId { get; set; }

    /// <summary>Null for a typed answer.</summary>
    [JsonIgnore]
    public AudioClip? UserAudio { get; set; }

    /// <summary>Null if nobody recorded it.</summary>
    [JsonIgnore]
    public CaptureSession? Motion { get; set; }
}

public sealed record CharacterDialogTurnData : DialogTurnData
{
    public override DialogTurnType TurnType => DialogTurnType.Character;

    public string CharacterName { get; init; } = "";

    public CharacterType CharacterType { get; init; }

    public SerializableSpeechPart? SpeechPartData { get; set; }

    /// <summary>Empty for what was only read.</summary>
    public string AudioFileName { get; set; } = "";

    [JsonIgnore]
    public AudioClip? CharacterAudio { get; set; }
}
