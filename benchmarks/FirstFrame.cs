using System.Diagnostics;

namespace Mirevo.Benchmarks;

/// <summary>From the start of a program until it has shown the first frame of the meeting room.</summary>
public sealed class FirstFrame : Benchmark
{
    /// <summary>Tells a new process of this program to show one frame and end.</summary>
    public const string Argument = "--first-frame";

    public override string Name => "first-frame";

    public static void Show()
    {
        using var room = new MeetingRoom();
        room.RunFrame();
        Console.WriteLine("shown");
    }

    public override double Measure()
    {
        double[] times = [.. Enumerable.Range(0, 5).Select(static _ => Time()).Order()];
        return times[times.Length / 2];
    }

    private static double Time()
    {
        long start = Stopwatch.GetTimestamp();
        var command = new ProcessStartInfo(Environment.ProcessPath!, Argument) { RedirectStandardOutput = true };
        using var process = Process.Start(command)!;
        process.StandardOutput.ReadLine();
        double elapsed = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        process.WaitForExit();
        return elapsed;
    }
}
