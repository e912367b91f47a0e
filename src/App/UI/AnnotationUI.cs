using Mirevo.Engine.UI.Animation;

namespace Mirevo.UI;

/// <summary>A notice in the upper corner that goes by itself. While the experience pauses, it stays.</summary>
public sealed class AnnotationUI : BoxComponent
{
    private Text _text = null!;
    private StateAnimator _animator = null!;
    private double _timeOut;

    public bool Visible { get; private set; }

    /// <summary>Takes the place of what shows already.</summary>
    /// <param name="duration">Seconds.</param>
    public void Display(string text, float duration)
    {
        Object.ActiveSelf = true;
        (_text.Value, _timeOut) = (text, World.Clock.Time + duration);
        if (!Visible)
            _animator.SetTrigger("Open");
        Visible = true;
    }

    protected override void Build()
    {
        this.Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        _text = SystemDialogs.AddNotice(Object.Add<Row>());
        var group = Object.Add<Group>();
        (group.Opacity, group.LetsPressesThrough) = (0, true);
        _animator = Object.Add(new StateAnimator { States = AnimatorState.OfPanel });
    }

    protected override void Update()
    {
        if (!Visible || World.Clock.Time <= _timeOut)
            return;
        Visible = false;
        _animator.SetTrigger("Close");
    }

    protected override void OnDisable() => Visible = false;
}
