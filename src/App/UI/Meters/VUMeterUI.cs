using Mirevo.Voice.Recording;
using SkiaSharp;

namespace Mirevo.UI.Meters;

/// <summary>A level as bars that light up one after the other.</summary>
public sealed class VUMeterUI : Graphic
{
    private const float Bar = 6;
    private const float Gap = 4;

    /// <summary>The peak of the microphone that is level 1.</summary>
    private const float Loudest = 20;

    /// <summary>By how much the voice's level sinks in a second.</summary>
    private const float Fall = 2;

    private float _level;
    private MVMicrophone? _microphone;

    public int Bars { get; init; } = 8;

    /// <summary>By which the level is multiplied.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Listens to the learner while it shows, unless they prefer to type.</summary>
    public bool FollowsVoice { get; init; }

    public override float ContentWidth => Bars * (Bar + Gap) - Gap;

    public override float ContentHeight(float width) => 28;

    public void SetLevel(float level) => Change(ref _level, level);

    /// <summary>How bright a bar is, 0 to 1.</summary>
    public float BrightnessOf(int bar) => Math.Clamp((Bars - bar) * _level * Scale, 0, 1);

    protected override void OnEnable()
    {
        base.OnEnable();
        _microphone = FollowsVoice && !Keys.VoiceAlternativeInput.Value ? MVMicrophone.Instance : null;
        _microphone?.StartMicrophone();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_microphone.Exists())
            _microphone.End();
        _microphone = null;
    }

    protected override void Update()
    {
        if (_microphone.Exists())
            SetLevel(Math.Clamp(_microphone.PeakMicLevel / Loudest, _level - Fall * World.Clock.Delta, 1));
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < Bars; i++)
        {
            float left = Box.IsRightToLeft ? bounds.Right - i * (Bar + Gap) - Bar : i * (Bar + Gap);
            float height = bounds.Height * (i + 1) / Bars;
            Paint(Palette.Track);
            Paint(Palette.Accent.Fade(BrightnessOf(i)));

            void Paint(SKColor colour)
            {
                paint.Color = colour;
                canvas.DrawRoundRect(left, bounds.Height - height, Bar, height, Bar / 2, Bar / 2, paint);
            }
        }
    }
}
