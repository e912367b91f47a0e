using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser;

/// <summary>Shows one scene after the other, with a strip to choose them and to take their steps.</summary>
internal sealed class Browser(IReadOnlyList<DemoScene> scenes)
{
    private const int AboveAll = 1000;

    public void Run(DemoScene first)
    {
        using var host = new Host(new WindowOptions { Title = "Mirevo scenes" });
        Open(host.World, first);
        host.Run();
    }

    private void Open(World world, DemoScene scene) => world.Scenes.Replace(new SceneTemplate(scene.Name, _ =>
    {
        scene.Build(world);
        AddStrip(world, scene);
    }));

    private void AddStrip(World world, DemoScene scene)
    {
        var canvas = new SceneObject("Browser").Add<Canvas>();
        canvas.Order = AboveAll;
        var strip = canvas.AddRow(Space.Hair).Pin(Anchor.Bottom, y: Space.Tiny);
        strip.Padding = Metrics.StripPadding;
        strip.Object.Add<Background>().Surface = Surface.Strip;
        var list = strip.AddChild<Dropdown>().Sized(180, Metrics.Field);
        list.Options = [.. scenes.Select(static known => known.Name)];
        list.SetQuietly(scenes.ToList().IndexOf(scene));
        list.Changed.Add(chosen => Open(world, scenes[chosen]));
        list.Object.Add<Tooltip>().Text = scene.About;
        foreach (var step in scene.Steps)
            strip.AddButton(step.Label, step.Run, ControlStyle.Bare);
        strip.AddIconButton("close", "Close", canvas.Object.Destroy, ControlStyle.Bare);
    }
}
