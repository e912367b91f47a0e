using Mirevo.SceneBrowser;
using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>Three people at a table, one of whom speaks.</summary>
public sealed class PeopleFrame() : SceneFrame(new MeetingScene())
{
    public override string Name => "people-frame";

    protected override IEnumerable<DemoStep> Steps => Scene.Steps.Take(1);
}
