using System.Collections;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.UI.Effects;

/// <summary>Rings that grow out of the middle, one after the other, as soon as it is there.</summary>
public sealed class RippleEffect : BoxComponent
{
    /// <summary>Without one, the box that it stands on.</summary>
    public Box? ParentCanvas { get; init; }

    /// <summary>A picture for each ring; without one, a plain ring.</summary>
    public SKImage? RippleSprite { get; init; }

    public int NumberOfRipples { get; init; } = 6;

    /// <summary>Reference pixels.</summary>
    public float MaxRippleSize { get; init; } = 200;

    /// <summary>Seconds of a single ring.</summary>
    public float AnimationDuration { get; init; } = 1.5f;

    /// <summary>Share of that between one ring and the next.</summary>
    public float DelayBetweenRipples { get; init; } = 0.03f;

    /// <summary>The colours that a ring goes through.</summary>
    public IReadOnlyList<SKColor> Gradient { get; init; } = [Palette.Accent, Palette.Accent.Fade(0)];

    /// <param name="share">How far the ring is, 0 to 1.</param>
    public static SKColor ColourAt(IReadOnlyList<SKColor> gradient, float share)
    {
        float place = Math.Clamp(share, 0, 1) * (gradient.Count - 1);
        var (from, to) = (gradient[(int)place], gradient[Math.Min((int)place + 1, gradient.Count - 1)]);
        var mix = Vector4.Lerp(from.ToVector(), to.ToVector(), place % 1) * 255;
        return new SKColor((byte)mix.X, (byte)mix.Y, (byte)mix.Z, (byte)mix.W);
    }

    protected override void OnStart() => StartRoutine(RippleCR());

    private IEnumerator RippleCR()
    {
        for (int i = 0; i < NumberOfRipples; i++)
        {
            var ripple = (ParentCanvas ?? Box).AddChild<Ripple>("Ripple").Pin(Anchor.Centre);
            (ripple.Box.IsFree, ripple.Sprite, ripple.Gradient) = (true, RippleSprite, Gradient);
            Tween.Float(0, 1, AnimationDuration, share => ripple.Grow(share, MaxRippleSize)).For(ripple).Then(ripple.Object.Destroy);
            yield return Wait.Seconds(DelayBetweenRipples * AnimationDuration);
        }
    }

    private sealed class Ripple : Graphic
    {
        private const float Line = 3;

        private float _share;

        public SKImage? Sprite { get; set; }

        public IReadOnlyList<SKColor> Gradient { get; set; } = [];

        public void Grow(float share, float size)
        {
            _share = share;
            this.Sized(size * share, size * share);
            MarkChanged();
        }

        public override void Paint(SKCanvas canvas, SKRect bounds)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = ColourAt(Gradient, _share), IsStroke = true, StrokeWidth = Line };
            if (Sprite is null)
            {
                canvas.DrawCircle(bounds.MidX, bounds.MidY, Math.Max(0, (bounds.Width - Line) / 2), paint);
                return;
            }
            using var tint = SKColorFilter.CreateBlendMode(paint.Color, SKBlendMode.Modulate);
            paint.ColorFilter = tint;
            canvas.DrawImage(Sprite, bounds, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
    }
}
