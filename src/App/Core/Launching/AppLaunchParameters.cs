namespace Mirevo.Core.Launching;

/// <summary>An outside platform's word on who learns what.</summary>
public sealed record AppLaunchParameters(string OrganizationKey, string UserId, string IntegratorKey, string LaunchUri)
{
    /// <summary>An outside launch needs all four.</summary>
    public bool Valid =>
        OrganizationKey.Length > 0 && UserId.Length > 0 && IntegratorKey.Length > 0 && LaunchUri.Length > 0;

    /// <summary>Reads the arguments "launchUri=https://..." and so on.</summary>
    public static AppLaunchParameters From(LaunchContext context) => new(
        context.Find("organizationKey") ?? "",
        context.Find("userId") ?? "",
        context.Find("integratorKey") ?? "",
        context.Find("launchUri") ?? "");
}
