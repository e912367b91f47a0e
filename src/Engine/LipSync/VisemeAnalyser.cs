namespace Mirevo.Engine.LipSync;

/// <summary>Hears which mouth positions a voice needs. Make one for each speaker: it gets used to the voice.</summary>
public sealed class VisemeAnalyser
{
    /// <summary>Seconds. Lips are slower than sounds and begin to move before them.</summary>
    private const float Inertia = 0.03f;

    private readonly VoiceProfile _profile;
    private readonly SpeechFeatures _features;
    private readonly SpeechSpectrum _spectrum = new();
    private readonly float[] _influences = new float[Enum.GetValues<Viseme>().Length];
    private readonly float[] _now = new float[Enum.GetValues<Viseme>().Length];

    public VisemeAnalyser(VoiceType voice, Accuracy accuracy = Accuracy.Medium)
    {
        _profile = VoiceProfile.Get(voice, accuracy);
        _features = new SpeechFeatures(_profile.Average);
        _influences[(int)Viseme.Silence] = 1;
    }

    /// <summary>The part of each <see cref="Viseme"/> in the sound; together they are 1.</summary>
    public ReadOnlySpan<float> Influences => _influences;

    /// <param name="samples">The newest ones; only the last 32 ms count.</param>
    /// <param name="rate">Samples a second.</param>
    /// <param name="seconds">Since the last call.</param>
    public void Hear(ReadOnlySpan<float> samples, int rate, float seconds)
    {
        _spectrum.Measure(samples, rate);
        HearSpectrum(_spectrum.Amplitudes, _spectrum.Spacing, seconds);
    }

    /// <summary>Long spectra blur quick sounds: samples give the livelier mouth.</summary>
    /// <param name="amplitudes">From 0 Hz on.</param>
    /// <param name="spacing">Hertz from one to the next.</param>
    public void HearSpectrum(ReadOnlySpan<float> amplitudes, float spacing, float seconds)
    {
        _features.Update(amplitudes, spacing, seconds);
        Classify();
        float share = 1 - MathF.Exp(-seconds / Inertia);
        for (int i = 0; i < _now.Length; i++)
            _influences[i] += (_now[i] - _influences[i]) * share;
    }

    private void Classify()
    {
        if (_features.IsSilent)
        {
            Array.Clear(_now);
            _now[(int)Viseme.Silence] = 1;
            return;
        }
        float sum = 0;
        for (int i = 0; i < _now.Length; i++)
        {
            float evidence = 0;
            for (int k = 0; k < _features.Values.Length; k++)
                evidence += _profile.Weights[i][k] * _features.Values[k];
            _now[i] = MathF.Exp(evidence);
            sum += _now[i];
        }
        for (int i = 0; i < _now.Length; i++)
            _now[i] /= sum;
    }
}
