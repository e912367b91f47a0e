using NWaves.Transforms;

namespace Mirevo.Engine.LipSync;

/// <summary>The spectrum of the last moment of some samples.</summary>
public sealed class SpeechSpectrum
{
    /// <summary>Seconds; long enough for a deep voice, short enough for a "t".</summary>
    private const float Window = 0.032f;

    /// <summary>Samples a second that speech needs; of more, some are summed up.</summary>
    private const int EnoughRate = 16000;

    private RealFft? _transform;
    private float[] _values = [];
    private float[] _real = [];
    private float[] _imaginary = [];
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
            Resize(size);
        Spacing = rate / (float)(together * size);
        samples = samples[^(length * together)..];
        Array.Clear(_values);
        for (int i = 0; i < length; i++)
        {
            float sum = 0;
            for (int k = 0; k < together; k++)
                sum += samples[i * together + k];
            _values[i] = sum / together * (0.5f - 0.5f * MathF.Cos(MathF.Tau * i / length));
        }
        _transform!.Direct(_values, _real, _imaginary);
        for (int i = 0; i < _amplitudes.Length; i++)
            _amplitudes[i] = new Vector2(_real[i], _imaginary[i]).Length() * 4 / Math.Max(length, 1);
    }

    private void Resize(int size)
    {
        _transform = new RealFft(size);
        (_values, _real, _imaginary) = (new float[size], new float[size], new float[size]);
        _amplitudes = new float[size / 2];
    }
}
