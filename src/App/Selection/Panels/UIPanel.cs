using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Animation;
using Mirevo.UI;

namespace Mirevo.Selection.Panels;

/// <summary>A page that fades in and out as a whole. It is hidden until it is shown.</summary>
public abstract class UIPanel : BoxComponent, IHideable
{
    private Group _group = null!;

    public bool Visible => Object.ActiveSelf;

    /// <summary>Off, nothing on it can be chosen.</summary>
    protected bool IsInteractable
    {
        get => _group.IsInteractable;
        set => _group.IsInteractable = value;
    }

    public virtual void Show(Action? onComplete = null)
    {
        Object.ActiveSelf = true;
        ScreenReaderManager.Instance?.Announce(Object);
        Play(Clip.Appear, onComplete);
        IsInteractable = true;
    }

    public virtual void Hide(Action? onComplete = null)
    {
        IsInteractable = false; // Nobody chooses twice.
        Play(Clip.Leave, () =>
        {
            Object.ActiveSelf = false;
            onComplete?.Invoke();
        });
    }

    protected override void Build()
    {
        // In the middle of wider screens, and at the top of higher ones: the menu button of a unit stands there.
        this.Pin(Anchor.Top).Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        _group = Object.Add<Group>();
        Object.ActiveSelf = false;
    }

    /// <summary>Ends whatever it did before.</summary>
    private void Play(Clip clip, Action? whenDone)
    {
        World.Tweens.Kill(this);
        clip.Apply(Box, 0);
        Tween.Float(0, 1, clip.Seconds, share => clip.Apply(Box, share)).Unscaled().For(this).Then(() => whenDone?.Invoke());
    }
}
