using System.Diagnostics;
using System.Globalization;

namespace Mirevo.Benchmarks;

/// <summary>Measures in a new process of this program, which holds nothing of other benchmarks.</summary>
internal static class OwnProcess
{
    /// <param name="argument">Makes the new process print the figure as its last line.</param>
    public static double Measure(string argument)
    {
        var command = new ProcessStartInfo(Environment.ProcessPath!, argument) { RedirectStandardOutput = true };
        using var process = Process.Start(command)!;
        string[] lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        return double.Parse(lines[^1], CultureInfo.InvariantCulture);
    }
}
