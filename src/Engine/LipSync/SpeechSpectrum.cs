using FftSharp;

namespace Mirevo.Engine.LipSync;

/// <summary>The spectrum of the last moment of some samples.</summary>
public sealed class SpeechSpectrum
{
    /// <summary>Seconds; long enough for a deep voice, short enough for a "t".</summary>
    private const float Window = 0.032f;

    /// <summary>Samples a second that speech needs; of more, some are summed up.</summary>
    private const int EnoughRate = 16000;

    private Complex[] _values = [];
    private float[] _amplitudes = [];

    public ReadOnlySpan<float> Amplitudes => _amplitudes;

    /// <summary>Hertz from one amplitude to the next.</summary>
    public float Spacing { get; private set; }

    public void Measure(ReadOnlySpan<float> samples, int rate)
    {
        int together = Math.Max(rate / EnoughRate, 1);
        int length = Math.Min((int)(Window * rate), samples.Length) / together;
        int size = (int)BitOperations.RoundUpToPowerOf2((uint)(Window * rate / together));
        if (_values.Length != size)
            (_values, _amplitudes) = (new Complex[size], new float[size / 2]);
        Spacing = rate / (float)(together * size);
        samples = samples[^(length * together)..];
        Array.Clear(_values);
        for (int i = 0; i < length; i++)
        {
            float sum = 0;
            for (int k = 0; k < together; k++)
                sum += samples[i * together + k];
            _values[i] = sum / together * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / length));
        }
        FFT.Forward(_values.AsSpan());
        for (int i = 0; i < _amplitudes.Length; i++)
            _amplitudes[i] = (float)_values[i].Magnitude * 4 / Math.Max(length, 1);
    }
}
