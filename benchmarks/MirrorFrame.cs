using Mirevo.SceneBrowser;
using Mirevo.SceneBrowser.SceneStaging;

namespace Mirevo.Benchmarks;

/// <summary>Two people at a table, and the learner before a mirror.</summary>
public sealed class MirrorFrame() : SceneFrame(new MirrorScene())
{
    public override string Name => "mirror-frame";

    protected override IEnumerable<DemoStep> Steps => Scene.Steps.Take(1);
}
