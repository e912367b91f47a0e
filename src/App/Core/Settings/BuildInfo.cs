using System.Globalization;
using System.Reflection;

namespace Mirevo.Core.Settings;

/// <summary>Which build this is.</summary>
public static class BuildInfo
{
    /// <summary>The build number, which the backend checks for compatible content.</summary>
    public const string BUNDLE_VERSION = "372";

    /// <summary>Which content packs are made for this build.</summary>
    public const string DLC_Profile = "Production";

    public const string ProductName = "Mirevo";

    public static string Version { get; } = typeof(BuildInfo).Assembly.GetName().Version!.ToString(3);

    /// <summary>For learners who ask for help.</summary>
    public static string Label => $"{ProductName} {Version}, build {BUNDLE_VERSION}";

    /// <summary>Day/month/year and time.</summary>
    public static string BUILD_TIME { get; } = File
        .GetLastWriteTime(Path.Combine(AppContext.BaseDirectory, $"{Assembly.GetExecutingAssembly().GetName().Name}.dll"))
        .ToString("dd'/'MM'/'yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Everything about the build, for whoever helps a learner.</summary>
    public static string Details => $"{ProductName} V{Version} B{BUNDLE_VERSION} D{DLC_Profile[0]} {BUILD_TIME}";
}
