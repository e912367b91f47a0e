using NWaves.Transforms;

namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Looks at what a source plays now, for lips and meters. It belongs to the main thread.</summary>
internal sealed class Analyser
{
    private const int Count = 2 * AudioSource.SpectrumLength;

    private readonly ClipReader _reader = new();
    private readonly RealFft _transform = new(Count);
    private readonly float[] _weights = MakeWeights();
    private readonly float[] _samples = new float[Count];
    private readonly float[] _real = new float[Count];
    private readonly float[] _imaginary = new float[Count];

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
        source.ReadOutput(_samples);
        for (int i = 0; i < Count; i++)
            _samples[i] *= _weights[i];
        _transform.Direct(_samples, _real, _imaginary);
        for (int i = 0; i < amplitudes.Length; i++)
            amplitudes[i] = MathF.Sqrt(_real[i] * _real[i] + _imaginary[i] * _imaginary[i]);
    }

    /// <summary>A Hamming window: the edges of a piece fade, or they would add frequencies of their own.</summary>
    private static float[] MakeWeights()
    {
        // The cosine adds up to nothing, and each tone is found twice: a tone of volume 1 gives 1.
        const double scale = 2 / (0.54 * Count);
        return [.. Enumerable.Range(0, Count).Select(static i =>
            (float)(scale * (0.54 - 0.46 * Math.Cos(2 * Math.PI * i / Count))))];
    }
}
