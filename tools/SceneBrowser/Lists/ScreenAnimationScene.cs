/*
 * Puts a title, a list and an icon on a wall screen and animates them by name. AddParts gives each
 * of the three an animator with an ID, and the master on the panel starts those whose ID a step
 * names. The highlight in the list is separate: NextPoint moves it without the master.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.SceneBrowser.Lists;

public sealed class ScreenAnimationScene : ApplicationScene
{
    private static readonly string[] _points = ["Say hello", "Ask a question", "Listen to the end"];

    private TVAnimationMaster _screen = null!;
    private ListWithHighlightableElementsUI _list = null!;

    public override string Name => "screen-animations";

    public override string About => "A screen on the wall whose parts move by name.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Begin", () => _screen.StartAnimation("begin")),
        new("Next point", NextPoint),
        new("Well done", () => _screen.StartAnimation("done")),
    ];

    /// <summary>
    /// Stays between 0 and the last index of the points, because NextPoint wraps it.
    /// </summary>
    private int Point { get; set; }

    protected override void BuildParts(World world)
    {
        var panel = MeetingRoom.AddScreen(MeetingRoom.Enter());
        AddParts(panel);
        _screen = panel.Object.Add<TVAnimationMaster>();
        _screen.CreateWatermark("Sample");
        Point = 0;
    }

    private void AddParts(Column panel)
    {
        // The title and the list share the ID "begin", so one call starts both. The list's delay
        // equals the title's duration of 0.5, so it fades in once the title has arrived.
        Animate(panel.AddText("Small talk", TypeStyle.Display), new()
        {
            ID = "begin",
            AnimationType = TVAnimator.AnimationType.Move,
            StartPos = new(0, 40),
            Duration = 0.5f,
        });
        _list = panel.AddChild<ListWithHighlightableElementsUI>();
        // The text doubles as the item's key, which is how NextPoint finds it again, so no two
        // points may be the same.
        foreach (string point in _points)
            _list.AddItem(point, point);
        Animate(_list, new()
        {
            ID = "begin",
            AnimationType = TVAnimator.AnimationType.Fade,
            Delay = 0.5f,
        });
        Animate(panel.AddIcon("thumb_up", Metrics.IconFeature, Palette.Positive), new()
        {
            ID = "done",
            AnimationType = TVAnimator.AnimationType.Scale,
            EndScale = Vector2.One,
            Duration = 0.3f,
        });
    }

    private static void Animate(Component part, TVAnimator.AnimationClass step) =>
        part.Object.Add(new TVAnimator { AnimationData = [step] });

    private void NextPoint()
    {
        // Clears the old highlight while the index still points to it. With three points, calls
        // from 0 light up indexes 1, 2, 0 and so on.
        _list.SetHighlight(_points[Point], state: false);
        Point = (Point + 1) % _points.Length;
        _list.SetHighlight(_points[Point], state: true);
    }
}
