using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;

namespace Mirevo.Benchmarks.UI;

/// <summary>What the interface costs the main thread in a frame, painting and uploading included.</summary>
public abstract class InterfaceBenchmark : Benchmark
{
    public override double Measure()
    {
        using var host = new Host(new WindowOptions { Offscreen = true }, new ManualTime());
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        Build(canvas);
        var all = UserInterface.Of(host.World);
        return Median.Of(200, () =>
        {
            Change();
            all.Pointer.MoveTo(new Vector2(640, 360));
            all.Refresh();
        });
    }

    protected abstract void Build(Canvas canvas);

    /// <summary>What happens in each frame.</summary>
    protected abstract void Change();
}
