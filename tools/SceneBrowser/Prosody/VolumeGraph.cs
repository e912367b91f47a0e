/*
 * Gathers loudness during a take and paints it as a smoothed line over time. Update adds one value
 * at a time, FinalGraph works out the band and the summary, and ResetGraph empties everything for
 * the next take. Levels are kept as decibels above the lower edge, from 0 to GraphSpan, and Paint
 * scales whatever has been gathered to the bounds. Times must come in rising order, because
 * silences are joined by comparing neighbouring points.
 */
using SkiaSharp;
using Numbers = Mirevo.Core.Numbers.Math;

namespace Mirevo.SceneBrowser.Prosody;

/// <summary>Loudness as a line that follows slowly. Silences are shaded once the take is over.</summary>
public sealed class VolumeGraph : Graphic
{
    private readonly List<(float Time, float Level)> _points = [];
    private readonly List<(float Start, float End)> _silences = [];

    /// <summary>What lies within the deviation, once the take is over.</summary>
    private (float Low, float High)? _band;

    /// <summary>Decibels from edge to edge; the upper one is 0.</summary>
    public float GraphSpan { get; set; } = 80;

    /// <summary>Seconds from edge to edge.</summary>
    public float Duration { get; set; } = 15;

    /// <summary>Values over which the line is smoothed.</summary>
    public int MovingAverageLength { get; set; } = 5;

    /// <summary>Decibels.</summary>
    public float SilenceThreshold { get; set; } = -45;

    public string Summary { get; private set; } = "";

    public void ResetGraph()
    {
        _points.Clear();
        _silences.Clear();
        (_band, Summary) = (null, "");
        MarkChanged();
    }

    public void Update(float time, float decibels)
    {
        // With a span of 80, -30 dB becomes level 50; anything below -80 dB lies on the lower
        // edge.
        float level = Math.Clamp(GraphSpan + decibels, 0, GraphSpan);
        float before = _points.Count > 0 ? _points[^1].Level : level;
        // Goes only part of the way to the new level. The first value is taken whole, the second
        // moves the line by a half, and from the fifth on by a fifth: from 40 towards 50 it
        // reaches 42.
        _points.Add((time, before + (level - before) / Math.Min(_points.Count + 1, MovingAverageLength)));
        // Tests the raw value, not the smoothed one, so a silence begins at once although the line
        // is still falling.
        if (decibels < SilenceThreshold)
            AddSilence(time);
        MarkChanged();
    }

    public void FinalGraph()
    {
        // Leaves out levels at or below the threshold, 35 with the defaults, so that pauses don't
        // drag the average down or widen the band. If no level is left, no band is set.
        float[] levels = [.. _points.Select(static point => point.Level).Where(level => level > GraphSpan + SilenceThreshold)];
        if (levels.Length > 0)
        {
            Numbers.CalculateStandardDeviation(levels, out float average, out float deviation);
            _band = (average - deviation, average + deviation);
        }
        if (_points.Count > 0)
            Summary = $"Silence {_silences.Sum(static silence => silence.End - silence.Start):0.0} s of {_points[^1].Time:0.0} s";
        MarkChanged();
    }

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.Warning.Fade(0.2f) };
        float second = bounds.Width / Duration;
        foreach (var (start, end) in _silences)
            canvas.DrawRect(start * second, 0, (end - start) * second, bounds.Height, paint);
        // Levels count upwards but the canvas counts downwards, hence the subtractions from the
        // height below. The threshold needs none: the upper edge is 0 dB, so -45 dB lies 45 units
        // beneath it.
        float height = bounds.Height / GraphSpan;
        if (_band is { } band)
        {
            paint.Color = Palette.Positive.Fade(0.16f);
            canvas.DrawRect(0, bounds.Height - band.High * height, bounds.Width, (band.High - band.Low) * height, paint);
        }
        paint.Color = Palette.Line;
        canvas.DrawLine(0, -SilenceThreshold * height, bounds.Width, -SilenceThreshold * height, paint);
        (paint.Color, paint.StrokeWidth) = (Palette.Accent, 2);
        // Pairs each point with the next one; a single point draws nothing.
        foreach (var (from, to) in _points.Zip(_points.Skip(1)))
            canvas.DrawLine(from.Time * second, bounds.Height - from.Level * height, to.Time * second, bounds.Height - to.Level * height, paint);
    }

    private void AddSilence(float time)
    {
        // Update has already added the current point, so the previous one is second from the end.
        // Quiet values at 1.0, 1.2 and 1.4 s become one silence from 1.0 to 1.4, while a louder
        // value between them starts a new one. A lone quiet value has no length.
        float last = _points.Count > 1 ? _points[^2].Time : time;
        if (_silences.Count > 0 && _silences[^1].End == last)
            _silences[^1] = (_silences[^1].Start, time);
        else
            _silences.Add((time, time));
    }
}
