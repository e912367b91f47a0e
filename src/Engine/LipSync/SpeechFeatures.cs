namespace Mirevo.Engine.LipSync;

/// <summary>
/// What tells the sounds of speech apart: the shape of their spectrum against this speaker's average, and how loud they
/// are against the loudest before.
/// </summary>
public sealed class SpeechFeatures
{
    /// <summary>Levels, as natural logarithms of energy: nobody speaks below the first, or so far below the loudest.</summary>
    private const float Quietest = -10;
    private const float Range = 7;

    private const float LearningTime = 5;

    private readonly BandFilter _filter;
    private readonly float[] _average;
    private readonly float[] _values;
    private float _loudest = Quietest;

    /// <param name="average">One value for each band, from the profile.</param>
    public SpeechFeatures(ReadOnlySpan<float> average)
    {
        _filter = new BandFilter(average.Length);
        _average = average.ToArray();
        _values = new float[average.Length + 2];
        _values[^1] = 1;
    }

    /// <summary>The bands, the level, and a 1 for sums.</summary>
    public ReadOnlySpan<float> Values => _values;

    public ReadOnlySpan<float> Average => _average;

    public bool IsSilent { get; private set; }

    public static int BandsOf(Accuracy accuracy) => accuracy switch
    {
        Accuracy.Low => 8,
        Accuracy.Medium => 14,
        _ => 20,
    };

    /// <param name="amplitudes">The newest spectrum, from 0 Hz on.</param>
    /// <param name="spacing">Hertz from one amplitude to the next.</param>
    /// <param name="seconds">Since the last call.</param>
    public void Update(ReadOnlySpan<float> amplitudes, float spacing, float seconds)
    {
        var bands = _values.AsSpan(0, _average.Length);
        _filter.Sum(amplitudes, spacing, bands);
        float level = LevelOf(amplitudes);
        _loudest = Math.Max(level, Math.Max(_loudest - seconds, Quietest + 2));
        IsSilent = level < Math.Max(_loudest - Range, Quietest);
        float middle = 0;
        foreach (float band in bands)
            middle += band / bands.Length;
        for (int i = 0; i < bands.Length; i++)
        {
            float shape = (bands[i] - middle) / 3;
            if (!IsSilent)
                _average[i] += (shape - _average[i]) * Math.Min(seconds / LearningTime, 1);
            bands[i] = shape - _average[i];
        }
        _values[^2] = Math.Max(level - _loudest, -10) / 3;
    }

    private static float LevelOf(ReadOnlySpan<float> amplitudes)
    {
        float energy = 1e-12f;
        foreach (float amplitude in amplitudes)
            energy += amplitude * amplitude;
        return MathF.Log(energy);
    }
}
