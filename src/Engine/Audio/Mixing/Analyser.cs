using FftSharp;

namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Looks at what a source plays now, for lips and meters. It belongs to the main thread.</summary>
internal sealed class Analyser
{
    /// <summary>Samples for a spectrum of 4096 values.</summary>
    private const int MostSamples = 8192;

    private readonly ClipReader _reader = new();
    private readonly float[] _samples = new float[MostSamples];
    private readonly Complex[] _values = new Complex[MostSamples];

    /// <summary>The samples that led up to a place in the clip, at the rate of the mix.</summary>
    public void ReadOutput(AudioClip clip, int position, float pitch, bool loops, float volume, Span<float> target)
    {
        double step = ClipReader.StepOf(clip, pitch);
        double start = position - step * target.Length;
        for (int done = 0; done < target.Length; done += StereoBlock.Length)
        {
            var piece = target.Slice(done, Math.Min(StereoBlock.Length, target.Length - done));
            _reader.Read(clip, start + done * step, step, loops, piece.Length);
            StereoBlock.Add(_reader.Block.Left.AsSpan(0, piece.Length), piece, volume, volume);
        }
    }

    public void ReadSpectrum(AudioSource source, Span<float> amplitudes)
    {
        int count = 2 * amplitudes.Length;
        var samples = _samples.AsSpan(0, count);
        var values = _values.AsSpan(0, count);
        source.ReadOutput(samples);
        double weights = 0;
        for (int i = 0; i < count; i++)
        {
            // Hamming: the edges of the piece fade, or they would add frequencies of their own.
            double weight = 0.54 - 0.46 * Math.Cos(2 * Math.PI * i / count);
            weights += weight;
            values[i] = samples[i] * weight;
        }
        FFT.Forward(values);
        for (int i = 0; i < amplitudes.Length; i++)
            amplitudes[i] = (float)(2 * values[i].Magnitude / weights);
    }
}
