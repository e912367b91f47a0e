namespace Mirevo.Voice.Recording;

/// <summary>How loud samples are.</summary>
public static class AudioLevelCalculator
{
    private const float SilentDecibels = -80;

    /// <summary>The root of the mean square, 0 to 1.</summary>
    public static float CalculateRMS(ReadOnlySpan<float> samples)
    {
        float sum = 0;
        foreach (float sample in samples)
            sum += sample * sample;
        return samples.Length > 0 ? MathF.Sqrt(sum / samples.Length) : 0;
    }

    /// <summary>The loudest sample, whichever its sign.</summary>
    public static float CalculatePeak(ReadOnlySpan<float> samples)
    {
        float peak = 0;
        foreach (float sample in samples)
            peak = Math.Max(peak, MathF.Abs(sample));
        return peak;
    }

    public static float LinearToDecibels(float level) => level <= 0 ? SilentDecibels : 20 * MathF.Log10(level);

    public static float DecibelsToLinear(float db) => MathF.Pow(10, db / 20);
}
