using System.Runtime.Intrinsics;

namespace Mirevo.Engine.Audio.Mixing;

/// <summary>
/// Finds the wave between samples. A simple curve would add a hiss of its own to speech, which comes at low rates:
/// each value is therefore made from 16 samples around it, weighted by a windowed sinc.
/// </summary>
internal static class Interpolation
{
    /// <summary>Samples that make one value.</summary>
    public const int Taps = 16;

    /// <summary>Those of them that lie before its place.</summary>
    public const int Before = Taps / 2 - 1;

    private const int Phases = 1024;

    private static readonly float[] _weights = MakeWeights();

    /// <param name="at">The first place, with at least <see cref="Before"/> samples before it.</param>
    public static void Read(ReadOnlySpan<float> samples, double at, double step, Span<float> target)
    {
        for (int i = 0; i < target.Length; i++, at += step)
        {
            int place = (int)at;
            var around = samples.Slice(place - Before, Taps);
            var weights = _weights.AsSpan((int)((at - place) * Phases) * Taps, Taps);
            target[i] = Vector256.Dot(Vector256.Create(around), Vector256.Create<float>(weights))
                + Vector256.Dot(Vector256.Create(around[8..]), Vector256.Create<float>(weights[8..]));
        }
    }

    private static float[] MakeWeights()
    {
        float[] weights = new float[Phases * Taps];
        for (int phase = 0; phase < Phases; phase++)
        {
            for (int tap = 0; tap < Taps; tap++)
                weights[phase * Taps + tap] = (float)WeightAt(tap - Before - phase / (double)Phases);
        }
        return weights;
    }

    /// <param name="distance">In samples, up to half the taps.</param>
    private static double WeightAt(double distance)
    {
        if (distance == 0)
            return 1;
        double angle = Math.PI * distance;
        double edge = 2 * angle / Taps;
        double window = 0.42 + 0.5 * Math.Cos(edge) + 0.08 * Math.Cos(2 * edge); // Blackman.
        return Math.Sin(angle) / angle * window;
    }
}
