using System.Text.Json;
using System.Text.Json.Serialization;
using Mirevo.Engine;

namespace Mirevo.LocalServices.Speech;

/// <summary>
/// What a learner may have for better speech and freer talks: the file speech.json beside the database, which only they can read.
/// </summary>
internal sealed record SpeechSettings
{
    /// <summary>In place of a file: the built-in recogniser is good enough.</summary>
    public const string NoModel = "none";

    private const UnixFileMode OnlyThisUser = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new NullIsEmpty() },
    };

    /// <summary>Key of the cloud service, which then hears and speaks.</summary>
    public string CloudKey { get; init; } = "";

    /// <summary>Its region, such as "westeurope".</summary>
    public string CloudRegion { get; init; } = "";

    /// <summary>Address of a speech endpoint that takes model, voice, input and instructions.</summary>
    public string VoiceEndpoint { get; init => field = AsAddress(value); } = "";

    public string VoiceKey { get; init; } = "";

    /// <summary>
    /// A file for Whisper, which then hears all languages that it knows. Empty for the one that comes by itself, or
    /// <see cref="NoModel"/>.
    /// </summary>
    public string RecognitionModel { get; init; } = "";

    /// <summary>Address of a chat service in the style of OpenAI, such as "http://localhost:11434/v1". Its model then plays people.</summary>
    public string ChatEndpoint { get; init => field = AsAddress(value); } = "";

    /// <summary>What the service calls the model.</summary>
    public string ChatModel { get; init; } = "";

    /// <summary>Services on this computer often need none.</summary>
    public string ChatKey { get; init; } = "";

    [JsonIgnore]
    public bool HasCloud => CloudKey.Length > 0 && CloudRegion.Length > 0;

    /// <summary>Where the file cannot be read, so that none of it counts; null if all is well. The line is 0 if no single one is wrong.</summary>
    [JsonIgnore]
    public (string File, long Line)? Mistake { get; private init; }

    public static string PathIn(string folder) => Path.Combine(folder, "speech.json");

    /// <summary>Makes an empty file where there is none, so that learners find what they can fill in.</summary>
    public static SpeechSettings LoadOrMake(string folder, Action<string> log)
    {
        string path = PathIn(folder);
        try
        {
            if (!File.Exists(path))
                Write(path, new SpeechSettings());
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, OnlyThisUser); // Editors may have saved it for everybody.
            string text = PatientFile.ReadText(path);
            var settings = JsonSerializer.Deserialize<SpeechSettings>(text, _json) ?? new SpeechSettings();
            if (!text.Contains("chatEndpoint", StringComparison.OrdinalIgnoreCase))
                AddNewer(path, settings);
            return settings;
        }
        catch (JsonException error)
        {
            log($"{path} cannot be read and does not count: line {error.LineNumber + 1}");
            return new SpeechSettings { Mistake = (path, (error.LineNumber ?? -1) + 1) };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log($"{path} cannot be read and does not count: {error.Message}");
            return new SpeechSettings { Mistake = (path, 0) };
        }
    }

    /// <summary>People write "localhost:11434/v1" as well.</summary>
    private static string AsAddress(string text)
    {
        if (text.Length == 0 || text.Contains("://"))
            return text;
        string host = text.Split('/', ':')[0];
        // What has a name of its own in the web is not talked to in the clear.
        return host.Contains('.') && Uri.CheckHostName(host) == UriHostNameType.Dns ? $"https://{text}" : $"http://{text}";
    }

    /// <summary>An older file does not name all that can be filled in.</summary>
    private static void AddNewer(string path, SpeechSettings settings)
    {
        string newer = $"{path}.new";
        PatientFile.Delete(newer);
        Write(newer, settings);
        PatientFile.Move(newer, path);
    }

    private static void Write(string path, SpeechSettings settings)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OnlyThisUser;
        using var file = new FileStream(path, options);
        JsonSerializer.Serialize(file, settings, _json);
    }

    private sealed class NullIsEmpty : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }
}
