/*
 * Shapes of the JSON that the sign-in routes take and return. The request records are bound from
 * the body by the account routes, while Login and Guest are filled by AccountStore and serialised
 * as they stand, so renaming a property changes what the application has to send or read.
 */
using System.Text.Json.Serialization;

namespace Mirevo.LocalServices.Accounts;

internal sealed record CodeLogin(string Code, string DeviceType, string UniqueHardwareID);

internal sealed record IntegratorLogin(
    string IntegratorKey, string UniqueHardwareId, string DeviceType, string LaunchUri, string OrganizationKey, string UserId);

/// <summary>A device that never signed in sends an empty account.</summary>
internal sealed record GuestLogin(string DeviceType, string UniqueHardwareID, string? Account = null);

/// <summary>
/// ClassLearner is the ID of a row in ClassLearners, not of a user: JoinClass looks it up within
/// the code's class.
/// </summary>
internal sealed record JoinClass(
    string Code, string DeviceType, string UniqueHardwareID, string ClassLearner, string? Account = null);

/// <summary>The answer to every kind of sign-in.</summary>
internal sealed record Login
{
    /// <summary>
    /// Comes from the code's row, or is set by the store to "userLogin" or "joinClass". For
    /// "registerDevice" the store also fills Config.
    /// </summary>
    public required string Type { get; init; }

    public required string Account { get; init; }

    public string AccountName { get; init; } = "Mirevo";

    public string SessionToken { get; init; } = "";

    public string User { get; init; } = "";

    public string UserName { get; init; } = "";

    public string Content { get; init; } = "";

    [JsonPropertyName("class")]
    public string Class { get; init; } = "";

    public string ClassLearner { get; init; } = "";

    /// <summary>The class's name.</summary>
    public string Name { get; init; } = "";

    public DataSharing DataSharing { get; init; } = new();

    /// <summary>Configuration values as a JSON object.</summary>
    public string Config { get; init; } = "";
}

/// <summary>
/// Dapper fills this by column name, so the aliases in FindAgreement must change with the
/// properties. A class without an agreement gets these defaults.
/// </summary>
internal sealed record DataSharing
{
    public string AgreementID { get; init; } = "";

    public string AgreementText { get; init; } = "";

    public string AgreementUrl { get; init; } = "";

    public bool AnonymiseData { get; init; }

    /// <summary>
    /// The query selects a constant 1 for it, so it is true exactly when the class has an
    /// agreement.
    /// </summary>
    public bool EnableDataSharing { get; init; }

    public bool Mandatory { get; init; }
}

/// <summary>
/// CreateGuest passes these strings by position: a changed order would still compile but mix up the
/// values.
/// </summary>
internal sealed record Guest(
    string SessionToken, string User, string UserName, string Content, string ClassLearner, string ClassName, string Account);
