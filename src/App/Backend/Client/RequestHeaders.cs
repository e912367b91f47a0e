namespace Mirevo.Backend.Client;

using Headers = IReadOnlyList<KeyValuePair<string, string>>;

/// <summary>The headers that the backend wants. They are read anew for each request, so a new token counts at once.</summary>
public static class RequestHeaders
{
    /// <summary>For everything that a signed-in device does.</summary>
    public static Headers Full() => Full(AppSettings.Persistent.DeviceSessionToken);

    /// <summary>The same with a token that the device had once.</summary>
    public static Headers Full(string sessionToken) =>
    [
        new("apikey", NetworkConnections.ApiKey(NetworkConnections.Service.Mirevo) ?? ""),
        new("sessiontoken", sessionToken),
        new("appBundleVersion", BuildInfo.BUNDLE_VERSION),
    ];

    /// <summary>For signing in, and for what is open to every copy of the application.</summary>
    public static Headers Key(NetworkConnections.Service service = NetworkConnections.Service.Mirevo) =>
    [
        new("apikey", NetworkConnections.ApiKey(service) ?? ""),
        new("appBundleVersion", BuildInfo.BUNDLE_VERSION),
    ];
}
