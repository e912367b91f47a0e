using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Menu;

namespace Mirevo.Benchmarks;

/// <summary>What a large lens adds to a frame of the menu.</summary>
public sealed class MagnifierFrame : Benchmark
{
    /// <summary>With and without it in turn, as the machine may have other work.</summary>
    private const int Rounds = 9;

    public override string Name => "magnifier-frame";

    public override double Measure()
    {
        var time = new ManualTime();
        using var host = new Host(new WindowOptions { Offscreen = true }, time);
        new ModulesScene().Build(host.World);
        using var lens = new ScreenLens { Point = new Vector2(640, 360), Size = new Vector2(600, 400), Zoom = 2 };
        MeasureWith(lens); // Warms up.
        var added = Enumerable.Range(0, Rounds).Select(_ => -MeasureWith(null) + MeasureWith(lens)).Order().ToList();
        return added[Rounds / 2];

        double MeasureWith(ScreenLens? shown)
        {
            host.Renderer.Lens = shown;
            return Median.Of(20, () =>
            {
                time.Advance(1 / 60.0);
                host.RunFrame();
            });
        }
    }
}
