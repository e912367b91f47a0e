using Mirevo.Accessibility;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;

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
            AssertAllHasNames(world, step.Label);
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

    /// <summary>Whatever the keyboard comes to means something to those who only hear it.</summary>
    private static void AssertAllHasNames(World world, string step)
    {
        if (world.Services.Find<TermBook>() is null)
            return; // A scene without the application's texts.
        var selection = UserInterface.Of(world).Selection;
        var before = selection.Selected;
        var reached = new HashSet<SceneObject>();
        for (selection.SelectNext(); selection.Selected is { } item && reached.Add(item); selection.SelectNext())
            Assert.True(UIElement.Of(item).Words.Any(static word => word.Length > 0), $"After \"{step}\", {item} has no name.");
        selection.Select(before);
    }
}
