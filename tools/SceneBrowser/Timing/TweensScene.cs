/*
 * Draws a row with a name and a dot for each value of the Ease enum, and moves the dots together
 * so that the easings can be compared. Build collects the dots in _runners and calls Run, which
 * starts one tween per dot. The step calls Run again on the same dots.
 */
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.Timing;

public sealed class TweensScene : DemoScene
{
    private const float Way = 390;

    private readonly List<(Ease Ease, Group Dot)> _runners = [];

    public override string Name => "tweens";

    public override string About => "Every easing side by side, over two seconds.";

    public override IReadOnlyList<DemoStep> Steps => [new("Run again", Run)];

    public override void Build(World world)
    {
        // Otherwise a second Build would keep the earlier dots in the list, and Run would move
        // them too.
        _runners.Clear();
        var panel = new SceneObject("Screen").Add<Canvas>().AddPanel(Surface.Panel).Sized(640).Pin(Anchor.Centre);
        foreach (var ease in Enum.GetValues<Ease>())
        {
            var row = panel.AddRow();
            row.AddText(ease.ToString(), TypeStyle.Small).Sized(width: 140);
            var dot = row.AddChild<Group>().Sized(12, 12);
            dot.Object.Add<Background>().Surface = Surface.ChipAccent;
            _runners.Add((ease, dot));
        }
        Run();
    }

    private void Run()
    {
        // Each dot gets the same way, from 0 to 390, and the same two seconds, so only the easing
        // tells them apart.
        foreach (var (ease, dot) in _runners)
            Tween.Float(0, Way, 2, x => dot.Box.Position = new Vector2(x, 0)).Ease(ease).For(dot);
    }
}
