using Newtonsoft.Json;

namespace Mirevo.Core.Errors;

/// <summary>What the first button of an error popup does.</summary>
public enum ErrorButtonType
{
    Checkpoint,
    LeaveUnit,
    QuitApp,
    Custom,
    Logout,
}

/// <summary>The coded errors: content/errors.json.</summary>
public sealed class ErrorBank(IReadOnlyList<ErrorBank.Error> customErrors)
{
    public sealed record Error
    {
        [JsonProperty(Required = Required.Always)]
        public required string ID { get; init; }

        [JsonProperty(Required = Required.Always)]
        public required ErrorButtonType Button { get; init; }
    }

    public static ErrorBank Load(string path) =>
        new(JsonConvert.DeserializeObject<List<Error>>(File.ReadAllText(path)) ?? []);

    public Error? Find(string id) => customErrors.FirstOrDefault(error => error.ID == id);
}
