using Mirevo.Sessions.Profiles;

namespace Mirevo.Accounts;

/// <summary>The backend's answer to every kind of sign-in.</summary>
public sealed record AppLoginResponse
{
    /// <summary>One of <see cref="CodeResponseTypes"/>.</summary>
    public string Type { get; init; } = "";

    public string SessionToken { get; init; } = "";

    public string User { get; init; } = "";

    public string UserName { get; init; } = "";

    public string Account { get; init; } = "";

    public string AccountName { get; init; } = "";

    public string Class { get; init; } = "";

    public string? ClassLearner { get; init; }

    /// <summary>The class's name.</summary>
    public string? Name { get; init; }

    public DataSharing? DataSharing { get; init; }

    public string? Locale { get; init; }

    /// <summary>Configuration values as a JSON object.</summary>
    public string? Config { get; init; }

    /// <summary>The one unit that the device is for.</summary>
    public string? Module { get; init; }

    public string[]? ModuleSelection { get; init; }

    public string[]? Modules { get; init; }

    public string? Content { get; init; }

    /// <summary>What the learner may play, from the most particular list that there is.</summary>
    public string AvailableContent => (ModuleSelection ?? Modules) is { } units ? string.Join(',', units) : Content ?? "";
}

/// <summary>What kind of code was entered.</summary>
public static class CodeResponseTypes
{
    public const string JoinClass = "joinClass";
    public const string RegisterDevice = "registerDevice";
    public const string UserLogin = "userLogin";

    /// <summary>The learner still has to say who in the class they are.</summary>
    public const string PreJoinClass = "preJoinClass";
}
