using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>Three people who talk at a table.</summary>
public sealed class PeopleFrame() : SceneFrame(new MeetingScene())
{
    public override string Name => "people-frame";
}
