using Mirevo.Avatars.Motion;
using Mirevo.Engine.Audio;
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

/// <summary>What somebody said in one go.</summary>
public abstract record DialogTurnData
{
    public required string TurnId { get; init; }

    /// <summary>Seconds since the application's start.</summary>
    public float StartTime { get; init; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }

    public DateTime RecordedAt { get; init; }

    public abstract DialogTurnType TurnType { get; }
}

public sealed record UserDialogTurnData : DialogTurnData
{
    public override DialogTurnType TurnType => DialogTurnType.User;

    /// <summary>Null for a typed answer.</summary>
    public AudioClip? UserAudio { get; set; }

    public string Transcript { get; set; } = "";

    /// <summary>Null if nobody recorded it.</summary>
    public CaptureSession? Motion { get; set; }
}

public sealed record CharacterDialogTurnData : DialogTurnData
{
    public override DialogTurnType TurnType => DialogTurnType.Character;

    public required string CharacterName { get; init; }

    public CharacterType CharacterType { get; init; }

    public AudioClip? CharacterAudio { get; set; }

    public SerializableSpeechPart? SpeechPartData { get; set; }
}
