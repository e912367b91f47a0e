/*
 * Describes what the account calls send and what comes back. Url and Path methods give the
 * relative address of a call; text that goes into one is escaped first, as a slash or an ampersand
 * in it would otherwise change the path or the query.
 */
namespace Mirevo.Accounts;

internal sealed record AppLoginWithCodeRequest(string Code, string DeviceType, string UniqueHardwareID)
{
    public static string Url() => "auth/app-login/code";
}

internal sealed record AppLoginWithIntegratorKey(
    string IntegratorKey, string UniqueHardwareId, string DeviceType, string LaunchUri, string OrganizationKey, string UserId)
{
    public static string Url() => "auth/app-login/integrator-store";
}

/// <summary>Asks which regional backend knows codes that begin like this.</summary>
internal sealed record GetRegionData(string Url, string Apikey)
{
    /// <summary>
    /// A region of "a/b" becomes a%2Fb and so stays one segment.
    /// </summary>
    public static string Path(string region) => $"shortCodes/getRegion/{Uri.EscapeDataString(region)}";
}

internal sealed record CreateGuestUserRequest(string DeviceType, string UniqueHardwareID, string Account)
{
    public static string Url() => "users/createGuest";
}

internal sealed record CreateGuestUserResponse(string User, string? Content);

internal sealed record GetDeviceSettingsResponse(string? DisplayName, string[]? Content, string? LogoData, string? Config)
{
    public static string Url(string token) => $"devices/settings?token={Uri.EscapeDataString(token)}";
}
