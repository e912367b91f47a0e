/*
 * Draws a row of rounded bars that follow the peak level of the microphone. Update turns the peak
 * into a level of at most 1 that rises at once and sinks gradually. Paint multiplies that level by
 * each bar's share in _shape.
 */
using Mirevo.Voice.Recording;
using SkiaSharp;

namespace Mirevo.Roleplay;

/// <summary>Moves with the learner's voice.</summary>
public sealed class VoiceBars : Graphic
{
    private const float Thickness = 3;
    private const float Gap = 3;

    /// <summary>The peak of the microphone that fills them.</summary>
    private const float Loudest = 20;

    /// <summary>By how much they sink in a second.</summary>
    private const float Fall = 2.5f;

    /// <summary>How high each stands beside the others.</summary>
    private static readonly float[] _shape = [0.5f, 0.8f, 0.6f, 1, 0.55f];

    private float _level;

    /// <summary>
    /// Five bars with four gaps between them: 5 * 6 - 3 = 27.
    /// </summary>
    public override float ContentWidth => _shape.Length * (Thickness + Gap) - Gap;

    public override float ContentHeight(float width) => Metrics.Icon;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.Accent };
        for (int i = 0; i < _shape.Length; i++)
        {
            // In silence each bar is still 5 high, so the row stays visible.
            float height = Math.Max(Thickness + 2, bounds.Height * _shape[i] * _level);
            canvas.DrawRoundRect(i * (Thickness + Gap), (bounds.Height - height) / 2, Thickness, height, Thickness / 2, Thickness / 2, paint);
        }
    }

    protected override void Update()
    {
        float heard = Math.Min(1, (MVMicrophone.Instance?.PeakMicLevel ?? 0) / Loudest);
        // From full height, silence brings the level to 0 in 1 / 2.5 = 0.4 seconds.
        float level = Math.Max(heard, _level - Fall * World.Clock.Delta);
        if (Math.Abs(level - _level) < 0.01f)
            return;
        _level = level;
        MarkChanged();
    }
}
