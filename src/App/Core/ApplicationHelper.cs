namespace Mirevo.Core;

public static class ApplicationHelper
{
    /// <summary>Major and minor part of this application's version, by which content is checked for compatibility.</summary>
    public static string GetMajorMinorAppVersion() => GetMajorMinor(BuildInfo.Version);

    public static string GetMajorMinor(string version) => version.Split('.') switch
    {
        [var major, _] => $"{major}.0",
        [var major, var minor, ..] => $"{major}.{minor}",
        _ => "undefined",
    };
}
