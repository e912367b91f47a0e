/*
 * Builds demo scenes made of listed components and checks what their parts do to each other. The
 * constructor makes a world for each test, since xUnit creates the class anew every time, and
 * Dispose ends it. Open builds a scene, lets it settle for a second and hands back its steps by
 * label; Run then moves time and frames on together.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Components;

namespace Mirevo.SceneBrowser.Tests;

/// <summary>What authors list for rooms and panels works together, as it stands in files.</summary>
public sealed class ComponentScenesTests : IDisposable
{
    private readonly ManualTime _time = new();
    private readonly World _world;

    public ComponentScenesTests()
    {
        _world = new World(_time) { StopsOnErrors = true };
        _world.Services.Add(new InputState(_world));
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ADoorSlamsAndALampLightsUpWhenScriptsSaySo()
    {
        var steps = Open("room-components");
        var lamp = _world.Scenes.FindObject("Lamp")!.Get<MeshRenderer>();
        // Both are read before any step runs, as the later checks compare with them.
        var (dark, height) = (lamp.Materials[0].Colour, Camera.Main!.Transform.Position.Y);
        steps["Light"]();
        steps["Slam the door"]();
        Run(0.5);
        Assert.NotEqual(dark, lamp.Materials[0].Colour);
        Assert.True(_world.Scenes.FindObject("Slam")!.Get<AudioSource>().IsPlaying);
        // Half a second after the slam the camera must still be shaken upwards, but by no more
        // than 0.03.
        Assert.InRange(Camera.Main.Transform.Position.Y, height + 0.0001f, height + 0.03f);
        Run(1);
        Assert.Equal(height, Camera.Main.Transform.Position.Y, 0.0001f);
        // Two and a half seconds have run since the scene was built, so the last digit of the
        // seconds is left open.
        Assert.StartsWith("14:05:0", _world.Scenes.FindObject("Time")!.Get<Text>().Value);
    }

    [Fact]
    public void APanelGetsATableWhoseRowsDoSomething()
    {
        Open("panel-components");
        var rows = _world.Scenes.FindObject("Meetings")!.FindAllInChildren<Button>();
        var meter = _world.Scenes.FindObject("Voice")!.Get<Mirevo.UI.Meters.VUMeterUI>();
        // The meter has to be dark first, or the check after the click would prove nothing.
        Assert.Equal((2, 0f), (rows.Count, meter.BrightnessOf(0)));
        rows[0].Clicked.Raise();
        Assert.Equal(1, meter.BrightnessOf(0));
    }

    private Dictionary<string, Action> Open(string name)
    {
        var scene = DemoScene.All().Single(scene => scene.Name == name);
        scene.Build(_world);
        Run(1);
        // Problems are asked for only after the second has run; any of them fails the test before
        // its own checks.
        Assert.Empty(_world.Scenes.FindAll<Installation>().SelectMany(static list => list.Problems));
        // Two steps with the same label would throw here.
        return scene.Steps.ToDictionary(static step => step.Label, static step => step.Run);
    }

    private void Run(double seconds)
    {
        // Half a second makes 30 frames; a fraction of a frame counts as a whole one.
        for (int i = 0; i < seconds * 60; i++)
        {
            _time.Advance(1 / 60.0);
            _world.RunFrame();
        }
    }
}
