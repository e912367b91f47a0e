/*
 * Builds a demo scene in an offscreen host, runs the chosen steps once, then gives the median time
 * of 100 frames, each 1/60 s further on a clock moved by hand.
 */
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser;

namespace Mirevo.Benchmarks;

/// <summary>A frame of one of the scene browser's scenes, with steps taken.</summary>
public abstract class SceneFrame(DemoScene scene) : Benchmark
{
    protected DemoScene Scene => scene;

    /// <summary>All, unless somebody chooses.</summary>
    protected virtual IEnumerable<DemoStep> Steps => scene.Steps;

    public override double Measure()
    {
        var time = new ManualTime();
        using var host = new Host(new WindowOptions { Offscreen = true }, time);
        scene.Build(host.World);
        foreach (var step in Steps)
            step.Run();
        return Median.Of(100, () =>
        {
            // Inside the timed call, so whatever an override does here counts as part of the
            // frame.
            BeforeFrame();
            time.Advance(1 / 60.0);
            host.RunFrame();
        });
    }

    protected virtual void BeforeFrame()
    {
    }
}
