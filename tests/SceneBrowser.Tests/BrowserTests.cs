/*
 * Checks that the scene browser survives changes of scene. Both tests drive a World by hand:
 * ManualTime is advanced by a sixtieth of a second, then one frame runs. The first looks at where
 * the browser's buttons lie before and after a foreign scene takes over, the second opens real
 * scenes in turn.
 */
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.Tests;

public sealed class BrowserTests
{
    [Fact]
    public void EachStepStaysInReachWhateverReplacesTheScene()
    {
        var time = new ManualTime();
        using var world = new World(time) { StopsOnErrors = true };
        world.Services.Add(new InputState(world));
        var scene = new ReplacingScene();
        new Browser([scene]).Open(world, scene);
        // The first pass sees the scene as opened, the second what is left once "Another" has
        // replaced it.
        for (int i = 0; i < 2; i++)
        {
            time.Advance(1 / 60.0);
            world.RunFrame();
            var buttons = world.Scenes.FindAll<Button>();
            // Twenty steps of ReplacingScene and one more; change both numbers together.
            Assert.Equal(21, buttons.Count); // The last one folds the others.
            Assert.All(buttons, static button =>
            {
                // FromCanvas gives the canvas origin as the box sees it, so its negative is where
                // the box starts. At equal scale, an origin at (-100, -50) and a size of (200, 40)
                // give (100, 50) to (300, 90).
                var (start, end) = (-button.Box.FromCanvas(Vector2.Zero), button.Box.Size - button.Box.FromCanvas(Vector2.Zero));
                var screen = button.Box.Canvas!.Box.Size;
                Assert.True(start.X >= 0 && start.Y >= 0 && end.X <= screen.X && end.Y <= screen.Y, $"{button.Object.Path}: {start} to {end}");
            });
            world.Scenes.Replace(new SceneTemplate("Another", static _ => { }));
        }
    }

    /// <summary>Some begin the whole application, others only parts of it.</summary>
    [Fact]
    public void ScenesOfTheApplicationOpenOneAfterTheOther()
    {
        Log.Sink = static line => TestContext.Current.TestOutputHelper?.WriteLine($"{line}"); // Shown only after a failure.
        var time = new ManualTime();
        using var world = new World(time) { StopsOnErrors = true };
        world.Services.Add(new InputState(world));
        var browser = new Browser(DemoScene.All());
        // Each comes twice, so that it also opens after the other has been there.
        foreach (string name in new[] { "launch", "tables", "launch", "tables" })
        {
            browser.Open(world, DemoScene.All().Single(scene => scene.Name == name));
            time.Advance(1 / 60.0);
            world.RunFrame();
        }
    }

    /// <summary>
    /// Builds nothing, so the buttons found come from the browser alone.
    /// </summary>
    private sealed class ReplacingScene : DemoScene
    {
        public override string Name => "replacing";

        public override string About => "Many steps";

        public override IReadOnlyList<DemoStep> Steps => [.. Enumerable.Range(1, 20).Select(static number => new DemoStep($"Step number {number}", static () => { }))];

        public override void Build(World world)
        {
        }
    }
}
