using System.Diagnostics;

namespace Mirevo.Benchmarks;

/// <summary>How much of a processor core the menu takes while nobody touches it.</summary>
public sealed class IdleCores : Benchmark
{
    private static readonly TimeSpan _frameTime = TimeSpan.FromSeconds(1 / 60.0);

    public override string Name => "idle-cores";

    public override string Unit => "cores";

    public override double Measure()
    {
        using var menu = new OpenMenu();
        Run(menu, seconds: 5); // Until everything has loaded and come to rest.
        using var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        var passed = Run(menu, seconds: 10);
        process.Refresh();
        return (process.TotalProcessorTime - before) / passed;
    }

    private static TimeSpan Run(OpenMenu menu, double seconds)
    {
        var all = Stopwatch.StartNew();
        while (all.Elapsed.TotalSeconds < seconds)
        {
            long start = Stopwatch.GetTimestamp();
            menu.RunFrame();
            var rest = _frameTime - Stopwatch.GetElapsedTime(start);
            if (rest > TimeSpan.Zero)
                Thread.Sleep(rest); // Without a screen, frames come as fast as they can.
        }
        return all.Elapsed;
    }
}
