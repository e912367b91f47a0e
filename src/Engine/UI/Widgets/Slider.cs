/*
 * Holds a number between two limits and paints it as a track with a round knob. Presses, drags and
 * arrow keys all go through Value, which leaves rounding and clamping to SetQuietly and then
 * raises Changed if the stored number differs. Setting Least, Most, Step or IsStepped does not
 * adjust the stored number, so they should be set before it.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>A value between two limits, set by dragging or with the arrow keys.</summary>
public sealed class Slider : Control, IDragHandler, IKeyHandler
{
    private const float Knob = 9;
    private const float Halo = 15;
    private const float HaloStrength = 0.3f;

    private float _value;

    public Signal<float> Changed { get; } = new();

    public float Least { get; set; }

    public float Most { get; set; } = 1;

    /// <summary>The way of one arrow key. Values keep to whole steps if <see cref="IsStepped"/> says so.</summary>
    public float Step { get; set; } = 0.05f;

    public bool IsStepped { get; set; }

    public float Value
    {
        get => _value;
        set
        {
            float before = _value;
            SetQuietly(value);
            // Compared after rounding and clamping, so a drag within one step or past a limit
            // raises nothing.
            if (_value != before)
                Changed.Raise(_value);
        }
    }

    public override SKColor Ink => State switch
    {
        ControlState.Disabled => Palette.DisabledText,
        ControlState.Pressed => Palette.Accent,
        _ => Palette.Text,
    };

    public override float ContentWidth => 140;

    public override float Reach => Halo;

    /// <summary>
    /// Most has to lie above Least, as equal limits would divide by zero.
    /// </summary>
    private float Share => (_value - Least) / (Most - Least);

    public override float ContentHeight(float width) => Metrics.MinimumTarget;

    /// <summary>Changes it without telling anybody.</summary>
    public void SetQuietly(float value)
    {
        // Steps count from Least: with Least 1 and Step 2, 4.4 becomes 1 + 2 * 2 = 5. Clamping
        // comes last because rounding can pass Most: from 0 to 1 in steps of 0.6, 1 becomes 1.2
        // and ends at 1.
        if (IsStepped)
            value = Least + MathF.Round((value - Least) / Step) * Step;
        Change(ref _value, Math.Clamp(value, Least, Most));
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        float share = pointer.On(Box).X / Box.Size.X;
        // A pointer beyond the box gives a share below 0 or above 1, which the clamp in SetQuietly
        // brings back to a limit.
        Value = Least + (Box.IsRightToLeft ? 1 - share : share) * (Most - Least);
    }

    public bool OnKey(Keystroke stroke)
    {
        int way = stroke.Key switch
        {
            Key.LeftArrow => Box.IsRightToLeft ? 1 : -1,
            Key.RightArrow => Box.IsRightToLeft ? -1 : 1,
            _ => 0,
        };
        Value += way * Step;
        // An arrow key counts as handled even at a limit, where the value does not move.
        return way != 0;
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // Only the knob needs the mirrored share; Track gets the plain one together with the
        // direction.
        float share = Box.IsRightToLeft ? 1 - Share : Share;
        var knob = new SKPoint(bounds.Width * share, bounds.MidY);
        var fill = State == ControlState.Disabled ? Palette.DisabledText : Palette.Accent;
        Track.Paint(canvas, bounds, Share, fill, Box.IsRightToLeft);
        // Halo and focus ring come before the knob, which would otherwise be covered by them.
        if (State is ControlState.Hover or ControlState.Pressed)
            Circle(Halo, fill.Fade(HaloStrength));
        if (IsFocused)
            Circle(Knob + Surface.FocusReach, Palette.Focus);
        Circle(Knob + Surface.FocusReach / 2, Palette.Ink);
        Circle(Knob, Ink);

        void Circle(float radius, SKColor colour)
        {
            paint.Color = colour;
            canvas.DrawCircle(knob, radius, paint);
        }
    }

    protected override void Act()
    {
        // The press has set the value already.
    }
}
