using Mirevo.SceneBrowser;
using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>An audience of 28, one of whom speaks.</summary>
public sealed class HallFrame() : SceneFrame(new HallScene())
{
    public override string Name => "hall-frame";

    protected override IEnumerable<DemoStep> Steps => Scene.Steps.Take(1);
}
