/*
 * Steps a scene on a manual clock, in a world with no host, and gives the median time of 500
 * frames. Each sample runs one frame and then reads the head position of every skeleton.
 */
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;

namespace Mirevo.Benchmarks;

/// <summary>All that three people cost in a frame before they are drawn: clips, looks, faces and bones.</summary>
public sealed class AnimationCost : Benchmark
{
    public override string Name => "animation";

    public override double Measure()
    {
        var time = new ManualTime();
        using var world = new World(time);
        var scene = new MeetingScene();
        scene.Build(world);
        foreach (var step in scene.Steps)
            step.Run();
        var people = world.Scenes.FindAll<Skeleton>();
        foreach (var person in people)
            person.MovesUnseen = true;
        return Median.Of(500, () =>
        {
            // Each sample covers a sixtieth of a second of scene time, however long the frame
            // takes to compute.
            time.Advance(1 / 60.0);
            world.RunFrame();
            foreach (var person in people)
                _ = person["Head"].Position;
        });
    }
}
