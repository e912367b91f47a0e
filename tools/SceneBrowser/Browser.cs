using Mirevo.Engine;
using Mirevo.Engine.Hosting;

namespace Mirevo.SceneBrowser;

/// <summary>
/// Shows one scene after the other, with a strip to choose them and to take their steps. The strip is a scene of its own, which
/// comes back when another one replaces everything.
/// </summary>
public sealed class Browser(IReadOnlyList<DemoScene> scenes)
{
    private const int AboveAll = 1000;
    private const float Width = 900;

    /// <summary>A strip with more steps hides too much of what they show, and folds after each.</summary>
    private const int StepsInLine = 8;

    private DemoScene _shown = scenes[0];
    private Scene? _strip;
    private bool _isFolded;

    public void Run(DemoScene first)
    {
        using var host = new Host(new WindowOptions { Title = "Mirevo scenes" });
        Open(host.World, first);
        host.Run();
    }

    public void Open(World world, DemoScene scene)
    {
        (_shown, _isFolded, _strip) = (scene, false, null);
        world.Scenes.Unloaded -= BringBack;
        world.Scenes.Replace(new SceneTemplate(scene.Name, _ => scene.Build(world)));
        world.Scenes.Unloaded += BringBack;
        ShowStrip(world);
    }

    private void BringBack(Scene gone)
    {
        // The end of the world takes it, too.
        if (gone == _strip && !gone.World.Scenes.Loaded.Contains(gone))
            ShowStrip(gone.World);
    }

    private void Fold(World world, bool isFolded)
    {
        _isFolded = isFolded;
        if (_strip is { } old)
            world.Scenes.Unload(old);
    }

    private void ShowStrip(World world) => _strip = world.Scenes.Load(new SceneTemplate("Browser", _ =>
    {
        var canvas = new SceneObject("Browser").Add<Canvas>();
        canvas.Order = AboveAll;
        var strip = canvas.AddChild<Flow>().Pin(_isFolded ? Anchor.BottomLeft : Anchor.Bottom, _isFolded ? Space.Tiny : 0, Space.Tiny);
        (strip.Spacing, strip.Padding, strip.Box.MaxWidth) = (Space.Hair, Metrics.StripPadding, Width);
        strip.Object.Add<Background>().Surface = Surface.Strip;
        if (_isFolded)
        {
            strip.AddIconButton("menu", "Steps", () => Fold(world, false), ControlStyle.Bare);
            return;
        }
        var list = strip.AddChild<Dropdown>().Sized(180, Metrics.Field);
        list.Options = [.. scenes.Select(static known => known.Name)];
        list.SetQuietly(scenes.ToList().IndexOf(_shown));
        list.Changed.Add(chosen => Open(world, scenes[chosen]));
        list.Object.Add<Tooltip>().Text = _shown.About;
        var steps = _shown.Steps;
        foreach (var step in steps)
        {
            strip.AddButton(step.Label, () =>
            {
                step.Run();
                if (steps.Count > StepsInLine)
                    Fold(world, true);
            }, ControlStyle.Bare);
        }
        strip.AddIconButton("close", "Fold", () => Fold(world, true), ControlStyle.Bare);
    }));
}
