using System.Runtime.InteropServices;

namespace Mirevo.Launch;

/// <summary>What has to be installed beside the application on Linux: the list by which ./run does that, tools/packages.sh.</summary>
public static class SystemPackages
{
    /// <summary>The Debian packages of libraries and programs that are not there.</summary>
    public static IReadOnlyList<string> FindMissing()
    {
        if (!OperatingSystem.IsLinux())
            return [];
        using var list = new StreamReader(typeof(SystemPackages).Assembly.GetManifestResourceStream("packages.sh")!);
        string[] icu = HasIcu() ? [] : ["libicu-dev"];
        return [.. icu, .. list.ReadToEnd().Split('\n').Select(static line => line.Split(' '))
            .Where(static words => words is ["need", var name, ..] && !IsThere(name)).SelectMany(static words => words[2..])];
    }

    /// <summary>
    /// Without ICU, .NET ends as soon as anything asks for a language. Called before that, this lets it do with the little that it
    /// knows itself: dates and numbers are written in English then.
    /// </summary>
    public static void DoWithoutIcu()
    {
        if (!OperatingSystem.IsLinux() || HasIcu())
            return;
        AppContext.SetSwitch("System.Globalization.Invariant", true);
        AppContext.SetSwitch("System.Globalization.PredefinedCulturesOnly", false);
    }

    /// <summary>Its libraries bear their version, about one a year.</summary>
    private static bool HasIcu() => Enumerable.Range(60, 40).Any(static version => NativeLibrary.TryLoad("libicuuc.so." + version, out _));

    private static bool IsThere(string name) => name.Contains(".so", StringComparison.Ordinal)
        ? NativeLibrary.TryLoad(name, out _)
        : (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, name)));
}
