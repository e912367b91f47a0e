/*
 * Carries a learner's profile and class configuration between the application and the backend, as
 * records without logic. A nullable property stays null when the answer lacks it, so whoever reads
 * it must allow for that.
 */
namespace Mirevo.Sessions.Profiles;

/// <summary>What the backend keeps of a learner.</summary>
internal sealed record GetUserProfileResponse
{
    public string? Avatar { get; init; }

    public string? DisplayName { get; init; }

    public string? Outfit { get; init; }

    /// <summary>Each as <see cref="Session.ToJson"/> writes it.</summary>
    public string[] Sessions { get; init; } = [];

    public bool CompletedOnboarding { get; init; }

    public KeyValueStringBoolean[]? Agreements { get; init; }
}

internal sealed record PostUserProfileRequest(
    string? Avatar, string? Outfit, bool CompletedOnboarding, string[] Sessions, KeyValueStringBoolean[] Agreements);

/// <summary>
/// Pairs a key with its answer; unlike a dictionary, an array of these can hold the same key twice.
/// </summary>
internal sealed record KeyValueStringBoolean(string AgreementKey, bool Value);

internal sealed record GetUserSessionConfigResponse
{
    public string? ClassLearnerId { get; init; }

    public string? ClassName { get; init; }

    public DataSharing? DataSharing { get; init; }

    public string[]? ModuleSelection { get; init; }
}
