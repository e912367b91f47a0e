using SkiaSharp;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.SceneBrowser.Prosody;

/// <summary>A dot for each pitch: white in a clear voice, red where it creaks, dark where it is hardly heard.</summary>
public sealed class PitchGraph : Graphic
{
    private readonly List<VoiceSample> _samples = [];
    private (float Min, float Low, float High, float Max)? _band;

    /// <summary>Hz at the upper edge.</summary>
    public float MaxFrequency { get; set; } = 300;

    /// <summary>Seconds from edge to edge.</summary>
    public float MaxDuration { get; set; } = 15;

    /// <summary>Decibels.</summary>
    public float DbThreshold { get; set; } = -45;

    /// <summary>Hz.</summary>
    public float VocalFryThreshold { get; set; } = 70;

    /// <summary>Mean, deviation, and how much of the voice keeps within it.</summary>
    public string Summary { get; private set; } = "";

    public void Reset()
    {
        _samples.Clear();
        (_band, Summary) = (null, "");
        MarkChanged();
    }

    public void Plot(IEnumerable<VoiceSample> samples)
    {
        _samples.AddRange(samples);
        MarkChanged();
    }

    /// <summary>Works out the figures, and shades what lies within the deviation.</summary>
    public void FinalizeGraph()
    {
        float[] voiced = [.. _samples.Select(static sample => sample.Pitch).Where(static pitch => pitch > 0)];
        if (voiced.Length == 0)
            return;
        Numbers.CalculateStandardDeviation(voiced, out float average, out float deviation);
        _band = (voiced.Min(), average - deviation, average + deviation, voiced.Max());
        int within = voiced.Count(pitch => Math.Abs(pitch - average) <= deviation);
        Summary = $"{average:0} Hz on average, {deviation:0} Hz up and down, {within * 100 / voiced.Length}% of it within";
        MarkChanged();
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        float height = bounds.Height / MaxFrequency;
        canvas.ClipRect(bounds); // Single pitches are heard far too high.
        if (_band is { } band)
        {
            Shade(band.Min, band.Max, 0.08f);
            Shade(band.Low, band.High, 0.16f);
            DrawLevel((band.Low + band.High) / 2, Palette.Positive);
        }
        DrawLevel(VocalFryThreshold, Palette.Line);
        foreach (var sample in _samples.Where(static sample => sample.Pitch > 0))
        {
            paint.Color = sample.Decibels < DbThreshold ? Palette.Track : sample.Pitch < VocalFryThreshold ? Palette.Negative : Palette.Text;
            canvas.DrawCircle(sample.Time * bounds.Width / MaxDuration, bounds.Height - sample.Pitch * height, 1.5f, paint);
        }

        void DrawLevel(float pitch, SKColor colour)
        {
            paint.Color = colour;
            canvas.DrawLine(0, bounds.Height - pitch * height, bounds.Width, bounds.Height - pitch * height, paint);
        }

        void Shade(float from, float to, float strength)
        {
            paint.Color = Palette.Positive.Fade(strength);
            canvas.DrawRect(0, bounds.Height - to * height, bounds.Width, (to - from) * height, paint);
        }
    }
}
