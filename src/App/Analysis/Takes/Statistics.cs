/*
 * Reduces series of numbers to single figures, in one pass and without keeping state.
 */
namespace Mirevo.Analysis.Takes;

public static class Statistics
{
    public static float RootMeanSquare(ReadOnlySpan<float> samples)
    {
        float squares = 0;
        foreach (float sample in samples)
            squares += sample * sample;
        // Needs at least one sample: an empty span gives 0 / 0, which is NaN.
        return MathF.Sqrt(squares / samples.Length);
    }

    /// <summary>Mean, and the deviation of all values from it; both are 0 without any.</summary>
    public static (float Mean, float Deviation) Describe(IEnumerable<float> values)
    {
        int count = 0;
        double sum = 0, squares = 0;
        foreach (float value in values)
        {
            count++;
            sum += value;
            squares += (double)value * value;
        }
        if (count == 0)
            return default;
        double mean = sum / count;
        // Mean of the squares less the square of the mean: 2 and 4 give 20 / 2 - 9 = 1, so the
        // deviation is 1. Rounding can push nearly equal values just below 0, whose root would be
        // NaN.
        return ((float)mean, (float)Math.Sqrt(Math.Max(0, squares / count - mean * mean)));
    }
}
