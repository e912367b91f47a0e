/*
 * Gives the mean time of one magnitude spectrum in microseconds, over 20,000 rounds on the same
 * three mixed sine waves.
 */
using System.Diagnostics;
using NWaves.Transforms;

namespace Mirevo.Benchmarks;

/// <summary>How long the bars of a voice's spectrum take in each frame.</summary>
public sealed class Spectrum1024 : Benchmark
{
    private const int Width = 1024;
    private const int Rounds = 20_000;

    public override string Name => "spectrum-1024";

    public override string Unit => "µs";

    public override double Measure()
    {
        var transform = new RealFft(Width);
        float[] voice = [.. Enumerable.Range(0, Width).Select(static i => MathF.Sin(33f * i / Width) + MathF.Sin(300f * i / Width) + MathF.Sin(900f * i / Width))];
        // A real signal of 1,024 samples has 513 frequency bins, as both zero and half the sample
        // rate belong to them.
        float[] spectrum = new float[Width / 2 + 1];
        // Once untimed, so that the first call's compilation does not count.
        transform.MagnitudeSpectrum(voice, spectrum);
        var clock = Stopwatch.StartNew();
        for (int i = 0; i < Rounds; i++)
            transform.MagnitudeSpectrum(voice, spectrum);
        return clock.Elapsed.TotalMicroseconds / Rounds;
    }
}
