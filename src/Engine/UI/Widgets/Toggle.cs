/*
 * Holds a yes-or-no state and the painting that its subclasses share; they supply the style, the
 * size and the mark. A press reaches Act, which flips IsOn, and that raises Changed after the new
 * state is stored.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>On or off.</summary>
public abstract class Toggle : Control
{
    private bool _isOn;

    public Signal<bool> Changed { get; } = new();

    public bool IsOn
    {
        get => _isOn;
        set
        {
            // Setting the same state again stays silent, so two toggles that set each other do not
            // go round for ever.
            if (_isOn == value)
                return;
            SetQuietly(value);
            Changed.Raise(value);
        }
    }

    public override SKColor Ink => Style[State].Ink;

    protected abstract ControlStyle Style { get; }

    /// <summary>The drawing, which is smaller than what can be pressed.</summary>
    protected abstract Vector2 DrawnSize { get; }

    public override float ContentHeight(float width) => Metrics.MinimumTarget;

    /// <summary>Changes it without telling anybody.</summary>
    public void SetQuietly(bool isOn) => Change(ref _isOn, isOn);

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        // The drawing sits at the side where reading starts and is centred in the height.
        float left = Box.IsRightToLeft ? bounds.Right - DrawnSize.X : bounds.Left;
        var drawn = SKRect.Create(left, bounds.MidY - DrawnSize.Y / 2, DrawnSize.X, DrawnSize.Y);
        Paint(canvas, drawn, Style[State].Surface);
        PaintMark(canvas, drawn);
    }

    protected abstract void PaintMark(SKCanvas canvas, SKRect drawn);

    protected override void Act() => IsOn = !IsOn;
}
