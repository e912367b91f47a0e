/*
 * Builds small screen parts that change when a trigger or a number reaches them under an id. Each
 * Add method makes a visible component, describes its looks as animator states and hands both to
 * Animate. That method puts a StateAnimator on the component's object and a TVAnimator that ties
 * it to the id, so callers need to keep only the id.
 */
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Screens;
using SkiaSharp;

namespace Mirevo.SceneBrowser.Screens;

/// <summary>Parts of screens that add-ons find by their ids.</summary>
internal static class ScreenParts
{
    /// <summary>A mark that the triggers "correct", "incorrect" and "other" change.</summary>
    public static void AddMark(this Component parent, string id)
    {
        var icon = parent.AddIcon("more_horiz", Metrics.IconLarge, Palette.TextSoft);
        Animate(icon, id, [
            new("open", Look("more_horiz", Palette.TextSoft)),
            new("right", Look("check_circle", Palette.Positive)) { Trigger = "correct" },
            new("wrong", Look("cancel", Palette.Warning)) { Trigger = "incorrect" },
            new("other", Look("remove", Palette.TextSoft)) { Trigger = "other" },
        ]);
    }

    /// <summary>A light that flashes on "pulse", and goes on when the animation of its id plays.</summary>
    public static void AddLight(this Component parent, string id, SKColor colour)
    {
        var light = parent.AddChild<Background>().Sized(Metrics.IconLarge, Metrics.IconLarge);
        light.Surface = new Surface(colour, Radius.Pill);
        // "bright" starts at opacity 1 and falls by 0.7 in all: 0.65 at half its length and 0.3 at
        // the end. That equals the opacity of "dim", so the flash ends without a jump.
        Animate(light, id, [
            new("dim", new Clip(0, static (box, _) => box.Object.GetOrAdd<Group>().Opacity = 0.3f)),
            new("bright", new Clip(1, static (box, share) => box.Object.GetOrAdd<Group>().Opacity = 1 - 0.7f * share)) { Trigger = "pulse" },
            new("on", new Clip(0, static (box, _) => box.Object.GetOrAdd<Group>().Opacity = 1)) { Trigger = id },
        ]);
    }

    /// <summary>A bar that shows a number from 0 to 1.</summary>
    public static void AddGauge(this Component parent, string id, string number) => Animate(parent.AddChild<ProgressBar>(), id, [
        new("level", new Clip(1, static (box, share) => box.Object.Get<ProgressBar>().Share = share)) { Number = number },
    ]);

    /// <summary>A cursor that shows a number from -1 to 1.</summary>
    public static void AddCursor(this Component parent, string id)
    {
        var scale = parent.AddChild<Divider>().Sized(height: Metrics.IconLarge);
        // Pinned to the centre, so that position 0 stands for the number 0.
        var cursor = scale.AddIcon("expand_less", Metrics.IconLarge, Palette.Accent).Pin(Anchor.Centre);
        // Half the parent's width is the full swing. On a scale 200 wide, -0.5 gives -50 and 1
        // gives 100, the right end. The width is read whenever the clip is applied, so a resized
        // scale still fits.
        Animate(cursor, id, [
            new("place", new Clip(1, static (box, place) => box.Position = new Vector2(place * box.Parent!.Size.X / 2, 0))) { Number = id },
        ]);
    }

    private static void Animate(Component part, string id, IReadOnlyList<AnimatorState> states)
    {
        // The StateAnimator comes first because the TVAnimator holds a reference to it.
        var animator = part.Object.Add(new StateAnimator { States = states });
        part.Object.Add(new TVAnimator { AnimationData = [new() { ID = id, AnimationType = TVAnimator.AnimationType.Animator, Animator = animator }] });
    }

    /// <summary>
    /// A clip of length 0, which sets symbol and colour at once. It needs an Icon on the animated
    /// object itself, so it suits only parts made with AddIcon.
    /// </summary>
    private static Clip Look(string icon, SKColor colour) => new(0, (box, _) =>
    {
        var sign = box.Object.Get<Icon>();
        (sign.Name, sign.Colour) = (icon, colour);
    });
}
