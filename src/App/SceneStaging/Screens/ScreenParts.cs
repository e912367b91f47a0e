using Mirevo.Engine.UI.Animation;
using SkiaSharp;

namespace Mirevo.SceneStaging.Screens;

/// <summary>Parts of screens that add-ons find by their ids.</summary>
public static class ScreenParts
{
    private const float Mark = 20;

    /// <summary>A ring that the triggers "correct", "incorrect" and "other" fill.</summary>
    public static void AddMark(this Component parent, string id)
    {
        var mark = parent.AddChild<Background>().Sized(Mark, Mark);
        mark.Surface = new Surface(SKColors.Empty, Radius.Pill, Palette.Track, 2);
        mark.AddIcon("check_circle", Mark).Fill();
        Animate(mark, id, [
            new("Open", ShowSign("", default)),
            new("Right", ShowSign("check_circle", Palette.Positive)) { Trigger = "correct" },
            new("Wrong", ShowSign("cancel", Palette.Warning)) { Trigger = "incorrect" },
            new("Other", ShowSign("remove", Palette.TextSoft)) { Trigger = "other" },
        ]);
    }

    /// <summary>A light that flashes on "pulse", and stays on when the animation of its id plays.</summary>
    public static void AddLight(this Component parent, string id, SKColor colour)
    {
        var light = parent.AddChild<Background>().Sized(Mark, Mark);
        light.Surface = new Surface(colour, Radius.Pill);
        Animate(light, id, [
            new("Dim", new Clip(0, static (box, _) => box.Object.GetOrAdd<Group>().Opacity = 0.3f)),
            new("Bright", new Clip(1, static (box, share) => box.Object.GetOrAdd<Group>().Opacity = 1 - 0.7f * share)) { Trigger = "pulse" },
            new("On", new Clip(0, static (box, _) => box.Object.GetOrAdd<Group>().Opacity = 1)) { Trigger = id },
        ]);
    }

    /// <summary>A bar that shows a number from 0 to 1.</summary>
    public static ProgressBar AddGauge(this Component parent, string id, string number = "FillLevel")
    {
        var bar = parent.AddChild<ProgressBar>();
        Animate(bar, id, [new("Level", new Clip(1, static (box, share) => box.Object.Get<ProgressBar>().Share = share)) { Number = number }]);
        return bar;
    }

    /// <summary>A cursor on a line, which shows a number of its id from -1 to 1.</summary>
    public static Divider AddCursor(this Component parent, string id)
    {
        var scale = parent.AddChild<Divider>().Sized(height: Metrics.IconLarge);
        var cursor = scale.AddIcon("expand_less", Metrics.IconLarge, Palette.Accent).Pin(Anchor.Centre);
        Animate(cursor, id, [new("Place", new Clip(1, static (box, place) => box.Position = new Vector2(place * box.Parent!.Size.X / 2, 0))) { Number = id }]);
        return scale;
    }

    /// <summary>A text that shows while the animation of its id is the last that was played of these.</summary>
    /// <param name="others">Their ids; any of them hides it again.</param>
    public static void AddResult(this Component parent, string id, string text, IEnumerable<string> others)
    {
        var result = parent.AddText(text, TypeStyle.Caption);
        result.Object.Add<Group>().Opacity = 0;
        result.Object.Add(new TVAnimator
        {
            AnimationData =
            [
                new() { ID = id, AnimationType = TVAnimator.AnimationType.Fade, Duration = Motion.Veil },
                .. others.Where(other => other != id).Select(static other => new TVAnimator.AnimationClass
                {
                    ID = other, AnimationType = TVAnimator.AnimationType.Fade, FadeEnd = 0, Duration = 0,
                }),
            ],
        });
    }

    private static void Animate(Component part, string id, IReadOnlyList<AnimatorState> states)
    {
        var animator = part.Object.Add(new StateAnimator { States = states });
        part.Object.Add(new TVAnimator { AnimationData = [new() { ID = id, AnimationType = TVAnimator.AnimationType.Animator, Animator = animator }] });
    }

    private static Clip ShowSign(string icon, SKColor colour) => new(0, (box, _) =>
    {
        var sign = box.Object.FindInChildren<Icon>(inactive: true)!;
        sign.Object.ActiveSelf = icon.Length > 0;
        if (icon.Length > 0)
            (sign.Name, sign.Colour) = (icon, colour);
    });
}
