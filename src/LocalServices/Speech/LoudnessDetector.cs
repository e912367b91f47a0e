namespace Mirevo.LocalServices.Speech;

/// <summary>Takes for a voice what is louder than what is heard all the time.</summary>
internal sealed class LoudnessDetector : IVoiceDetector
{
    private const float QuietestVoice = 0.004f;
    private const float VoiceOverNoise = 3;

    /// <summary>By which noise may grow from one window to the next, so that long speech is not taken for it.</summary>
    private const float NoiseGrowth = 1.0064f;

    private float _noise = QuietestVoice / VoiceOverNoise;

    public bool Hears(ReadOnlySpan<short> window)
    {
        double sum = 0;
        foreach (short sample in window)
            sum += (double)sample * sample;
        float level = (float)Math.Sqrt(sum / window.Length) / short.MaxValue;
        _noise = Math.Clamp(level, QuietestVoice / VoiceOverNoise, _noise * NoiseGrowth);
        return level > _noise * VoiceOverNoise;
    }

    public void Dispose()
    {
    }
}
