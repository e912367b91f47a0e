using System.Diagnostics;

namespace Mirevo.Benchmarks;

/// <summary>A change to another room with three people in it. The waits by which it is paced are not counted.</summary>
public sealed class StageRoom : Benchmark
{
    private const int Changes = 5;

    public override string Name => "stage-room";

    public override double Measure()
    {
        using var unit = new PlayedUnit();
        unit.ChangeRoom();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Changes; i++)
            unit.ChangeRoom();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Changes;
    }
}
