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
        return [.. list.ReadToEnd().Split('\n').Select(static line => line.Split(' '))
            .Where(static words => words is ["need", var name, ..] && !IsThere(name)).SelectMany(static words => words[2..])];
    }

    private static bool IsThere(string name) => name.Contains(".so", StringComparison.Ordinal)
        ? NativeLibrary.TryLoad(name, out _)
        : (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, name)));
}
