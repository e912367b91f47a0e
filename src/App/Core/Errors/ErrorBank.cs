using Mirevo.Core.Content;

namespace Mirevo.Core.Errors;

/// <summary>What the button of an error popup does.</summary>
public enum ErrorButtonType
{
    Checkpoint,
    LeaveUnit,
    QuitApp,

    /// <summary>What the code that reported the error wants, or just closes the popup.</summary>
    Custom,
    Logout,
}

/// <summary>The coded errors.</summary>
public sealed class ErrorBank(IReadOnlyList<ErrorBank.Error> customErrors)
{
    /// <summary>One entry of content/errors.json. Its texts are the terms "engine_errors/..." with its id.</summary>
    public sealed record Error
    {
        public required string ID { get; init; }

        public required ErrorButtonType Button { get; init; }
    }

    public static ErrorBank Load() => new(ContentFile.Read<List<Error>>("errors.json"));

    public Error? Find(string id) => customErrors.FirstOrDefault(error => error.ID == id);
}
