using System.Diagnostics;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>From disk to the first picture of a room with three people, the second time in a run.</summary>
public sealed class RoomLoad : Benchmark
{
    public override string Name => "room-load";

    public override double Measure()
    {
        using var host = new Host(new WindowOptions { Offscreen = true }, new ManualTime());
        Load(host);
        long start = Stopwatch.GetTimestamp();
        Load(host);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static void Load(Host host)
    {
        var scene = new MeetingScene();
        host.World.Scenes.Replace(new SceneTemplate(scene.Name, _ => scene.Build(host.World)));
        host.RunFrame();
    }
}
