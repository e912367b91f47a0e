using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>An audience of 28.</summary>
public sealed class HallFrame() : SceneFrame(new HallScene())
{
    public override string Name => "hall-frame";
}
