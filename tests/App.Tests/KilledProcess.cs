using System.Diagnostics;

namespace Mirevo.App.Tests;

/// <summary>A test that runs in a process of its own, which ends as if the computer had lost its power.</summary>
internal static class KilledProcess
{
    /// <param name="type">Has the method. It is explicit, so that it only runs here.</param>
    /// <param name="longest">Milliseconds that it goes on at most after it has begun.</param>
    public static void Run(Type type, string method, Dictionary<string, string> environment, Func<bool> hasBegun, int longest)
    {
        var start = new ProcessStartInfo(
            Path.ChangeExtension(type.Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null), ["-explicit", "only", "-method", $"*.{type.Name}.{method}"])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_EnableDiagnostics"] = "0" }, // Its sockets would stay in the temporary folder.
        };
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        using var process = Process.Start(start)!;
        while (!hasBegun() && !process.HasExited)
            Thread.Sleep(1);
        Thread.Sleep(Random.Shared.Next(longest));
        process.Kill();
        process.WaitForExit();
    }
}
