/*
 * Puts five full panels on one canvas and changes nothing, which leaves the standing cost of a
 * frame.
 */
using Mirevo.Engine.UI;

namespace Mirevo.Benchmarks.UI;

/// <summary>Panels that nobody touches.</summary>
public sealed class Unchanged : InterfaceBenchmark
{
    public override string Name => "ui-unchanged";

    protected override void Build(Canvas canvas)
    {
        for (int i = 0; i < 5; i++)
            FullPanel.On(canvas);
    }

    protected override void Change()
    {
    }
}
