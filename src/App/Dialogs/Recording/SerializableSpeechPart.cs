/*
 * Copies the script's lines into plain records that Json.NET can write and read back, so that a
 * recording does not depend on the script types. Of is the way in: it takes a SpeechPart and
 * copies its captions and animations one by one into new lists.
 */
using Mirevo.People;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Mirevo.Dialogs.Recording;

/// <summary>What is kept of a line: its text, and what people did meanwhile.</summary>
public sealed record SerializableSpeechPart
{
    public string Id { get; init; } = "";

    public string Character { get; init; } = "";

    public string Transcript { get; init; } = "";

    /// <inheritdoc cref="SpeechPart.OverlapTime"/>
    public float OverlapTime { get; init; }

    /// <summary>
    /// Starts empty, so a file without this property still gives a list to loop over instead of
    /// null.
    /// </summary>
    public List<SerializableCaption> Captions { get; init; } = [];

    public List<SerializableAnimation> Animations { get; init; } = [];

    public static SerializableSpeechPart Of(SpeechPart part) => new()
    {
        Id = part.Id,
        Character = part.Character,
        Transcript = part.Transcript,
        OverlapTime = part.OverlapTime,
        Captions = part.Captions.ConvertAll(static caption => new SerializableCaption(caption.Part, caption.TimeCode, caption.AlwaysShow)),
        Animations = part.Animations.ConvertAll(static direction => new SerializableAnimation
        {
            TimeCode = direction.TimeCode,
            Subject = direction.Subject,
            Animation = direction.Animation,
            LookAt = direction.LookAt,
            Emotion = direction.Emotion,
            Stance = direction.Stance,
        }),
    };
}

/// <summary>
/// The parameter names are also the names in the JSON, so renaming one loses that value from
/// recordings already written.
/// </summary>
public sealed record SerializableCaption(string Part, float TimeCode, bool AlwaysShow);

public sealed record SerializableAnimation
{
    /// <summary>Seconds from the start of the line.</summary>
    public float TimeCode { get; init; }

    public string Subject { get; init; } = "";

    public string Animation { get; init; } = "";

    public string LookAt { get; init; } = "";

    /// <summary>
    /// Written by name, not number: members of the enum can change their order, but renaming one
    /// makes older recordings unreadable.
    /// </summary>
    [JsonConverter(typeof(StringEnumConverter))]
    public Emotions Emotion { get; init; }

    [JsonConverter(typeof(StringEnumConverter))]
    public Stances Stance { get; init; }
}
