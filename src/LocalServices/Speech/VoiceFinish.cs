/*
 * Turns a raw voice into a single-channel clip of 24 kHz with the wanted tone and loudness. Apply
 * equalises by spectrum, resamples, measures and then scales; tone has to come first, because it
 * changes the loudness that is measured. Nothing is kept between calls.
 */
using Mirevo.Engine.Audio;
using NWaves.Filters.BiQuad;
using NWaves.Operations;
using NWaves.Signals;
using NWaves.Transforms;

namespace Mirevo.LocalServices.Speech;

/// <summary>Gives a voice its tone, and all voices the same loudness.</summary>
internal static class VoiceFinish
{
    private const int Rate = 24000;
    private const float HighestPeak = 0.95f;

    /// <param name="bands">Hertz, with a gain in decibels for each.</param>
    /// <param name="loudness">LUFS.</param>
    public static AudioClip Apply(AudioClip voice, float[] bands, float[] gains, float loudness)
    {
        float[] samples = new float[voice.Length];
        voice.Read(samples);
        var signal = Operation.Resample(Equalise(new DiscreteSignal(voice.Rate, samples), bands, gains), Rate);
        float gain = MathF.Pow(10, (loudness - MeasureLoudness(signal)) / 20);
        // The peak limit wins over the loudness: at a peak of 0.5 the factor is at most 1.9. The
        // 1e-5 prevents a division by zero in silence.
        signal.Amplify(Math.Min(gain, HighestPeak / Math.Max(1e-5f, signal.Samples.Max(MathF.Abs))));
        return new AudioClip(voice.Name, signal.Samples, channels: 1, Rate);
    }

    /// <summary>As ears judge it: by the louder parts, in which high tones count more (ITU-R BS.1770).</summary>
    public static float MeasureLoudness(DiscreteSignal signal)
    {
        double rate = signal.SamplingRate;
        var heard = new HighPassFilter(38.1 / rate, 0.5).ApplyTo(new HighShelfFilter(1682 / rate, 0.707, 4).ApplyTo(signal));
        int block = (int)(0.4 * rate);
        // Blocks of 0.4 s start every 0.1 s: a second at 24 kHz gives 4 * 14400 / 9600 + 1 = 7. A
        // shorter sound counts as one block.
        float[] powers = [.. Enumerable.Range(0, Math.Max(1, 4 * (heard.Length - block) / block + 1))
            .Select(i => heard.Samples.Skip(i * block / 4).Take(block).Average(static sample => sample * sample))
            .Where(static power => ToLoudness(power) > -70)];
        if (powers.Length == 0)
            return -70;
        // Pauses would pull the mean down, so quiet blocks drop out. The loudest is never below
        // the mean, so at least one stays.
        float gate = ToLoudness(powers.Average()) - 10;
        return ToLoudness(powers.Where(power => ToLoudness(power) > gate).Average());
    }

    private static float ToLoudness(float power) => -0.691f + 10 * MathF.Log10(power + 1e-12f);

    /// <summary>Changes all of it at once, by its spectrum.</summary>
    private static DiscreteSignal Equalise(DiscreteSignal signal, float[] bands, float[] gains)
    {
        // The transform needs a power of two; zeros fill the rest, so 24000 samples take 32768.
        int size = 1 << (int)Math.Ceiling(Math.Log2(signal.Length + 1));
        var transform = new RealFft(size);
        float[] samples = new float[size], real = new float[size / 2 + 1], imaginary = new float[size / 2 + 1];
        signal.Samples.CopyTo(samples, 0);
        transform.Direct(samples, real, imaginary);
        for (int i = 0; i < real.Length; i++)
        {
            float factor = MathF.Pow(10, GainAt(i * (float)signal.SamplingRate / size, bands, gains) / 20);
            real[i] *= factor;
            imaginary[i] *= factor;
        }
        transform.InverseNorm(real, imaginary, samples);
        return new DiscreteSignal(signal.SamplingRate, samples.AsSpan(0, signal.Length).ToArray());
    }

    /// <summary>
    /// Bands must ascend, with one gain each. Between 100 Hz at 0 dB and 200 Hz at 6 dB, 150 Hz
    /// gets 3 dB; beyond the ends the outermost gain holds.
    /// </summary>
    private static float GainAt(float frequency, float[] bands, float[] gains)
    {
        int above = Array.FindIndex(bands, band => band > frequency);
        return above switch
        {
            < 0 => gains[^1],
            0 => gains[0],
            _ => float.Lerp(gains[above - 1], gains[above], (frequency - bands[above - 1]) / (bands[above] - bands[above - 1])),
        };
    }
}
