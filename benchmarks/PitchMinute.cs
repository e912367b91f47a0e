/*
 * Makes a minute of synthetic voice and times how long a new PitchTracker takes to go through it.
 * An untimed pass comes first, so that compiling does not count.
 */
using System.Diagnostics;
using Mirevo.Analysis.Trackers;

namespace Mirevo.Benchmarks;

/// <summary>How long a minute of speech occupies the main thread while its pitch is followed.</summary>
public sealed class PitchMinute : Benchmark
{
    public override string Name => "pitch-minute";

    public override double Measure()
    {
        float[] voice = new float[60 * PitchTracker.Rate];
        for (int i = 0; i < voice.Length; i++)
        {
            float height = 140 + 40 * MathF.Sin(i * 0.0003f);
            voice[i] = 0.3f * MathF.Sin(2 * MathF.PI * height * i / PitchTracker.Rate);
        }
        Follow(voice);
        var clock = Stopwatch.StartNew();
        Follow(voice);
        return clock.Elapsed.TotalMilliseconds;
    }

    private static void Follow(float[] voice)
    {
        var (tracker, pitches) = (new PitchTracker(), new List<float>());
        // The voice's length must be a multiple of 800, or the last AsSpan would reach past the
        // end and throw.
        for (int start = 0; start < voice.Length; start += 800)
            tracker.Listen(voice.AsSpan(start, 800), pitches);
    }
}
