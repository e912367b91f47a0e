using System.Diagnostics;
using Mirevo.Engine;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Benchmarks;

/// <summary>A frame of 10,000 objects that each have something to do in it.</summary>
public sealed class Update10000 : Benchmark
{
    public override string Name => "update-10000";

    public override double Measure()
    {
        var time = new ManualTime();
        using var world = new World(time);
        for (int i = 0; i < 10_000; i++)
            new SceneObject("Mover").Add<Mover>();
        return Median.Of(500, () =>
        {
            time.Advance(1 / 60.0);
            world.RunFrame();
        });
    }

    private sealed class Mover : Component
    {
        private float _way;

        protected override void Update() => _way += World.Clock.Delta;
    }
}

public static class Median
{
    /// <summary>The median time of one call in milliseconds, after as many calls again to warm up.</summary>
    public static double Of(int calls, Action call)
    {
        var times = new double[calls];
        for (int i = -calls; i < calls; i++)
        {
            long start = Stopwatch.GetTimestamp();
            call();
            times[Math.Max(i, 0)] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[calls / 2];
    }
}
