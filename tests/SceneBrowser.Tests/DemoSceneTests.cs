/*
 * Runs each demo scene as a test case of its own, in a fresh world. The scene is built and given
 * half a second, then its steps run in their order with half a second after each. Steps build on
 * what earlier ones left behind, as nothing is reset between them.
 */
using Mirevo.App.Tests.Accessibility;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.Tests;

public sealed class DemoSceneTests
{
    public static TheoryData<string> Names => [.. DemoScene.All().Select(static scene => scene.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void EverySceneRunsWithAllItsSteps(string name)
    {
        Log.Sink = static line => TestContext.Current.TestOutputHelper?.WriteLine($"{line}"); // Shown only after a failure.
        var time = new ManualTime();
        using var world = new World(time) { StopsOnErrors = true };
        world.Services.Add(new InputState(world));
        var scene = DemoScene.All().Single(scene => scene.Name == name);
        scene.Build(world);
        RunHalfSecond();
        foreach (var step in scene.Steps)
        {
            step.Run();
            RunHalfSecond();
            // Asked after each step, because a step can bring new controls or move old ones.
            if (world.Services.Find<TermBook>() is not null) // A scene with the application's texts.
                ControlsInReach.AssertAll(world, step.Label);
        }

        void RunHalfSecond()
        {
            for (int i = 0; i < 30; i++)
            {
                time.Advance(1 / 60.0);
                world.RunFrame();
            }
        }
    }
}
