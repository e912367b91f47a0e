using System.Text.Json;
using System.Text.Json.Serialization;

namespace Mirevo.LocalServices.Speech;

/// <summary>What a learner may have for better speech: the file speech.json beside the database, which only they can read.</summary>
internal sealed record SpeechSettings
{
    private const UnixFileMode OnlyThisUser = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>Key of the cloud service, which then hears and speaks.</summary>
    public string CloudKey { get; init; } = "";

    /// <summary>Its region, such as "westeurope".</summary>
    public string CloudRegion { get; init; } = "";

    /// <summary>Address of a speech endpoint that takes model, voice, input and instructions.</summary>
    public string VoiceEndpoint { get; init; } = "";

    public string VoiceKey { get; init; } = "";

    /// <summary>A file for Whisper, which then hears all languages that it knows.</summary>
    public string RecognitionModel { get; init; } = "";

    [JsonIgnore]
    public bool HasCloud => CloudKey.Length > 0 && CloudRegion.Length > 0;

    /// <summary>Makes an empty file where there is none, so that learners find what they can fill in.</summary>
    public static SpeechSettings LoadOrMake(string folder, Action<string> log)
    {
        string path = Path.Combine(folder, "speech.json");
        try
        {
            if (!File.Exists(path))
                Write(path, new SpeechSettings());
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, OnlyThisUser); // Editors may have saved it for everybody.
            return JsonSerializer.Deserialize<SpeechSettings>(File.ReadAllText(path), _json) ?? new SpeechSettings();
        }
        catch (JsonException error)
        {
            log($"{path} cannot be read and does not count: line {error.LineNumber + 1}");
            return new SpeechSettings();
        }
    }

    private static void Write(string path, SpeechSettings settings)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OnlyThisUser;
        using var file = new FileStream(path, options);
        JsonSerializer.Serialize(file, settings, _json);
    }
}
