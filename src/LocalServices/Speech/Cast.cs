using System.Text.Json;
using System.Text.Json.Serialization;

namespace Mirevo.LocalServices.Speech;

/// <summary>How everybody's voice is made, in each language: content/voices/cast.json.</summary>
internal sealed record Cast
{
    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>LUFS.</summary>
    public required float Loudness { get; init; }

    /// <summary>Hertz. The filters of voices and moods have a gain for each.</summary>
    public required float[] Bands { get; init; }

    public required Dictionary<string, Mood> Moods { get; init; }

    /// <summary>By language: what to say for signs that voices leave out or get wrong.</summary>
    public required Dictionary<string, Dictionary<string, string>> Signs { get; init; }

    /// <summary>By person and language.</summary>
    public required Dictionary<string, Dictionary<string, Actor>> People { get; init; }

    public static Cast Load(string contentFolder) =>
        JsonSerializer.Deserialize<Cast>(File.ReadAllText(Path.Combine(contentFolder, "voices", "cast.json")), _json)!;
}

/// <summary>What a mood changes: factors for pitch, liveliness and pace, decibels for the rest.</summary>
internal sealed record Mood
{
    public static Mood Neutral { get; } = new();

    public float Pitch { get; init; } = 1;

    public float Range { get; init; } = 1;

    public float Pace { get; init; } = 1;

    public float Breath { get; init; }

    public float Loudness { get; init; }

    public float[] Filter { get; init; } = [];

    /// <param name="degree">1 is the mood as it is, 0 is none.</param>
    public Mood Scale(float degree) => new()
    {
        Pitch = MathF.Pow(Pitch, degree),
        Range = MathF.Pow(Range, degree),
        Pace = MathF.Pow(Pace, degree),
        Breath = Breath * degree,
        Loudness = Loudness * degree,
        Filter = [.. Filter.Select(gain => gain * degree)],
    };
}

/// <summary>Where a voice comes from, and what is done to it.</summary>
internal sealed record Actor
{
    public required Engine Engine { get; init; }

    /// <summary>What the engine calls it.</summary>
    public required string Voice { get; init; }

    /// <summary>Stands around the text, which is called TEXT in it.</summary>
    public string Markup { get; init; } = "TEXT";

    /// <summary>Hertz.</summary>
    public float Pitch { get; init; }

    /// <summary>Above 1 the throat is shorter.</summary>
    public float Formants { get; init; } = 1;

    /// <summary>How far the pitch moves.</summary>
    public float Range { get; init; } = 1;

    public float Pace { get; init; } = 1;

    /// <summary>Decibels below the voice.</summary>
    public float Breath { get; init; } = -70;

    public float[] Filter { get; init; } = [];
}

/// <summary>Who speaks before anything is changed.</summary>
internal enum Engine
{
    RHVoice,
    Flite,
    Pico,
    Espeak,
}
