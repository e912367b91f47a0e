namespace Mirevo.Engine.LipSync;

/// <summary>Sums up a spectrum in bands that widen as the ear's do.</summary>
internal sealed class BandFilter
{
    private const float Lowest = 120;
    private const float Highest = 7400;

    private readonly float[] _edges;

    public BandFilter(int bands)
    {
        // Each band reaches from the middle of the one before it to the middle of the next.
        _edges = new float[bands + 2];
        for (int i = 0; i < _edges.Length; i++)
            _edges[i] = ToHertz(float.Lerp(ToPitch(Lowest), ToPitch(Highest), i / (bands + 1f)));
    }

    /// <param name="amplitudes">From 0 Hz on, evenly spaced.</param>
    /// <param name="spacing">Hertz from one to the next.</param>
    /// <param name="levels">Gets the natural logarithm of each band's energy.</param>
    public void Sum(ReadOnlySpan<float> amplitudes, float spacing, Span<float> levels)
    {
        for (int band = 0; band < levels.Length; band++)
        {
            var (low, middle, high) = (_edges[band], _edges[band + 1], _edges[band + 2]);
            int last = Math.Min((int)(high / spacing), amplitudes.Length - 1);
            float energy = 0, weights = 0;
            for (int i = (int)(low / spacing) + 1; i <= last; i++)
            {
                float at = i * spacing;
                float weight = at < middle ? (at - low) / (middle - low) : (high - at) / (high - middle);
                energy += weight * amplitudes[i] * amplitudes[i];
                weights += weight;
            }
            levels[band] = MathF.Log(energy / Math.Max(weights, 1e-3f) + 1e-12f);
        }
    }

    private static float ToPitch(float hertz) => MathF.Log(1 + hertz / 700);

    private static float ToHertz(float pitch) => 700 * (MathF.Exp(pitch) - 1);
}
