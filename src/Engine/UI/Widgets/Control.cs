using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Something to press. It knows its state, and what lies on it takes its colour from there.</summary>
public abstract class Control : Graphic, IHoverHandler, IPressHandler, ISelectHandler, ISubmitHandler
{
    private bool _isInteractable = true;
    private bool _isHovered;
    private bool _isPressed;
    private bool _isFocused;
    private Surface? _surface;
    private Surface? _before;
    private float _faded = 1;

    public bool IsInteractable { get => _isInteractable; set => Change(ref _isInteractable, value); }

    public bool CanBeSelected => IsInteractable && IsRunning;

    /// <summary>Neither itself nor a group around it is switched off.</summary>
    public bool AnswersToPresses => IsInteractable && IsRunning && HitTest.IsInteractable(Object);

    /// <summary>The keyboard is on it, and that shows.</summary>
    public bool IsFocused => _isFocused;

    public ControlState State => (_isInteractable, _isHovered, _isPressed) switch
    {
        (false, _, _) => ControlState.Disabled,
        (_, true, true) => ControlState.Pressed,
        // What is dragged follows a pointer that has left it.
        (_, false, true) when this is IDragHandler => ControlState.Pressed,
        (_, true, false) or (_, false, true) => ControlState.Hover,
        _ => ControlState.Normal,
    };

    /// <summary>The colour of text and icons on it, as long as they have none of their own.</summary>
    public abstract SKColor Ink { get; }

    /// <summary>The unscaled time at which it was last switched on.</summary>
    public double ShownSince { get; private set; }

    public override float Reach => Surface.FocusReach;

    /// <summary>The colour for something that lies on a control or elsewhere. All on a disabled control looks so.</summary>
    public static SKColor InkOn(Graphic graphic, SKColor? own)
    {
        var control = graphic.Object.FindInParents<Control>();
        return control is { IsInteractable: false } ? control.Ink : own ?? control?.Ink ?? Palette.Text;
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => Change(ref _isHovered, true);

    public virtual void OnPointerExit(PointerEvent pointer) => Change(ref _isHovered, false);

    public virtual void OnPointerDown(PointerEvent pointer) => Change(ref _isPressed, true);

    public virtual void OnPointerUp(PointerEvent pointer) => Change(ref _isPressed, false);

    public void OnClick(PointerEvent pointer) => Act();

    public virtual void OnSubmit()
    {
        if (IsInteractable)
            Act();
    }

    public virtual void OnSelect(bool byKeyboard) => Change(ref _isFocused, byKeyboard);

    public virtual void OnDeselect() => Change(ref _isFocused, false);

    /// <summary>It was clicked, or chosen with the keyboard.</summary>
    protected abstract void Act();

    protected override void OnEnable()
    {
        base.OnEnable();
        ShownSince = World.Clock.UnscaledTime;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        (_isHovered, _isPressed, _isFocused) = (false, false, false);
        _surface = null;
    }

    protected void Paint(SKCanvas canvas, SKRect bounds, Surface surface)
    {
        bounds = bounds.OnPixels(canvas);
        if (_surface is not null && _surface != surface)
            FadeFrom(_surface);
        _surface = surface;
        if (_faded < 1)
            Surface.PaintMixed(canvas, bounds, _before!, surface, _faded, Box.IsRightToLeft);
        else
            surface.Paint(canvas, bounds, Box.IsRightToLeft);
        if (_isFocused)
            surface.PaintFocus(canvas, bounds);
    }

    /// <summary>Changes of the surface take a moment.</summary>
    private void FadeFrom(Surface before)
    {
        World.Tweens.Kill(this);
        _before = before;
        _faded = 0;
        Tween.Float(0, 1, Motion.Hover, share => Change(ref _faded, share)).Unscaled().For(this);
    }
}
