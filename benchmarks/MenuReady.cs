using System.Diagnostics;

namespace Mirevo.Benchmarks;

/// <summary>From the start of the application to the first choice.</summary>
public sealed class MenuReady : Benchmark
{
    public override string Name => "menu-ready";

    public override double Measure()
    {
        long start = Stopwatch.GetTimestamp();
        using var menu = new OpenMenu();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
