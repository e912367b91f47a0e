using System.Text.RegularExpressions;

namespace Mirevo.Core.Settings;

/// <summary>Where the services answer. The addresses are configuration, so that a server can move them.</summary>
public static partial class NetworkConnections
{
    public enum Service
    {
        Mirevo,
        Global,
        TTS_OpenAI,
    }

    public static string? EndPoint(Service service) => ConfigManager.Get($"{service}/endpoint");

    public static string? ApiKey(Service service) => ConfigManager.Get($"{service}/apikey");

    public static string URL(Service service, string function)
    {
        string url = $"{EndPoint(service)}/{function}";
        MVLogger.Log($"URL call {Token().Replace(url, "")} ", LogClassification.Network);
        return url;
    }

    /// <summary>The value of a session token in an address.</summary>
    [GeneratedRegex("(?<=[?&]token=)[^&]*", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex Token();
}
