using Mirevo.Engine.Timing;

namespace Mirevo.UI.Lists;

/// <summary>Gives way to others in its place. Only at full strength it can be used; otherwise presses go through it.</summary>
internal sealed class Page : BoxComponent
{
    private Group _group = null!;

    /// <summary>Switches the page on or off at once.</summary>
    public void Set(bool isShown)
    {
        Object.ActiveSelf = isShown;
        Box.Shift = Vector2.Zero;
        SetStrength(1);
    }

    /// <param name="slide">Reference pixels towards the end of the line, from where it comes.</param>
    public Tween<float> Come(float slide = 0)
    {
        float way = UserInterface.Of(World).ReducesMotion ? 0 : slide;
        float before = Object.ActiveSelf ? _group.Opacity : 0;
        Object.ActiveSelf = true;
        return Fade(before, 1, share => Box.Shift = new Vector2(way * (1 - share), 0));
    }

    public void Go() => Fade(_group.Opacity, 0).Then(() => Object.ActiveSelf = false);

    /// <summary>Faint or gone, it still keeps its room in a row.</summary>
    public void FadeTo(float strength) => Fade(_group.Opacity, strength);

    public void SetStrength(float strength)
    {
        World.Tweens.Kill(this);
        AllowPresses(strength == 1);
        _group.Opacity = strength;
    }

    protected override void Build() => _group = Object.GetOrAdd<Group>();

    private void AllowPresses(bool areAllowed) =>
        (_group.IsInteractable, _group.LetsPressesThrough) = (areAllowed, !areAllowed);

    private Tween<float> Fade(float from, float to, Action<float>? move = null)
    {
        SetStrength(from);
        AllowPresses(to == 1);
        return Tween.Float(0, 1, Motion.Page, share =>
        {
            _group.Opacity = from + (to - from) * share;
            move?.Invoke(share);
        }).Unscaled().For(this);
    }
}
