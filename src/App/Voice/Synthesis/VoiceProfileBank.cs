using System.Globalization;
using Mirevo.Engine;
using Mirevo.People;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Voice.Synthesis;

/// <summary>All voices that people in the room can have.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record VoiceProfileBank
{
    public GoogleSheetSchema Schema { get; init; } = new();

    public IReadOnlyList<VoiceProfile> Voices { get; init; } = [];

    /// <summary>Which of two is newer.</summary>
    [JsonIgnore]
    public int Version => int.TryParse(Schema.Version, CultureInfo.InvariantCulture, out int version) ? version : 0;

    /// <summary>Upper and lower case count the same. A miss is logged and gives null.</summary>
    public VoiceProfile? GetVoiceProfile(string voiceKey)
    {
        var profile = Voices.FirstOrDefault(voice => voice.VoiceKey.Equals(voiceKey, StringComparison.OrdinalIgnoreCase));
        if (profile is null)
            Log.Error("Voice", $"Voice not found: {voiceKey}");
        return profile;
    }
}

/// <summary>Which state of the authors' spreadsheet it is.</summary>
/// <param name="Version">A number that grows.</param>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record GoogleSheetSchema(string Version = "1", string SchemaVersion = "1.0", string Created = "");

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record VoiceProfile
{
    /// <summary>What people and coaches are given it by.</summary>
    public required string VoiceKey { get; init; }

    public AgeGroup AgeRange { get; init; }

    public Gender Gender { get; init; }

    public IReadOnlyList<VoiceProvider> Providers { get; init; } = [];

    public string Description { get; init; } = "";
}

/// <summary>How somebody speaks some languages through one service.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record VoiceProvider
{
    public IReadOnlyList<string> Languages { get; init; } = [];

    public TTSProvider ProviderId { get; init; }

    public IReadOnlyList<string> Emotions { get; init; } = [];

    /// <summary>Null if the authors forgot it: the service cannot speak then.</summary>
    [JsonProperty(TypeNameHandling = TypeNameHandling.Auto)]
    public VoiceProviderConfig? Config { get; init; }
}

/// <summary>The settings of a voice at its service.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public abstract record VoiceProviderConfig
{
    public string ConfigKey { get; init; } = "";

    /// <summary>What the service calls the voice.</summary>
    public string Name { get; init; } = "";
}

public sealed record AzureVoiceProviderConfig : VoiceProviderConfig;

public sealed record OpenAIVoiceProviderConfig : VoiceProviderConfig
{
    public string Model { get; init; } = "gpt-4o-mini-tts";

    public string ResponseFormat { get; init; } = "wav";
}

public sealed record HumeVoiceProviderConfig : VoiceProviderConfig
{
    public string Provider { get; init; } = "";

    public string Format { get; init; } = "";
}
