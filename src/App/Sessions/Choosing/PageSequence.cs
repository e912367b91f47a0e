using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Choosing;

/// <summary>A step that fills the screen with one page after another.</summary>
public abstract class PageSequence : Sequence
{
    private Group? _page;

    public override bool AllowUserSkip() => false;

    protected override void PreTimeline() => Object.Add<Background>().Fill().Surface = Surface.Veil;

    /// <summary>Shows a new page in place of the old one.</summary>
    protected void Open(Action<Group> fill)
    {
        _page?.Object.Destroy();
        _page = this.AddChild<Group>().Fill();
        fill(_page);
        Fade(_page, 0, 1, Motion.Appear);
    }

    protected IEnumerator CloseCR()
    {
        yield return Fade(_page!, 1, 0, Motion.Leave);
    }

    private static Tween<float> Fade(Group page, float from, float to, float seconds) =>
        Tween.Float(from, to, seconds, share => page.Opacity = share).Unscaled().For(page);
}
