using System.Diagnostics;
using System.Globalization;

namespace Mirevo.Benchmarks;

/// <summary>Measures in a new process of this program, which neither holds nor knows anything of other benchmarks.</summary>
public abstract class LoneBenchmark : Benchmark
{
    private const string Argument = "--alone";

    /// <summary>What a user waits for, so .NET is in it.</summary>
    protected static double MillisecondsSinceStart
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return (TimeProvider.System.GetLocalNow() - process.StartTime).TotalMilliseconds;
        }
    }

    /// <summary>Whether this process was started for one of them; it then prints the figure as its last line.</summary>
    public static bool TryShow(string[] args)
    {
        if (args is not [Argument, var type])
            return false;
        var benchmark = (LoneBenchmark)Activator.CreateInstance(Type.GetType(type, throwOnError: true)!)!;
        Console.WriteLine(benchmark.MeasureAlone().ToString(CultureInfo.InvariantCulture));
        return true;
    }

    public sealed override double Measure()
    {
        var command = new ProcessStartInfo(Environment.ProcessPath!, [Argument, GetType().FullName!]) { RedirectStandardOutput = true };
        using var process = Process.Start(command)!;
        string[] lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        return double.Parse(lines[^1], CultureInfo.InvariantCulture);
    }

    protected abstract double MeasureAlone();
}
