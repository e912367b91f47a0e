namespace Mirevo.Engine.Audio.Devices;

/// <summary>
/// Takes the place of loudspeakers: sounds last as long as they would, by the world's own clock, and nobody hears them.
/// </summary>
/// <param name="listener">Gets everything that would be heard, left and right side by side.</param>
public sealed class SilentOutput(Action<ReadOnlySpan<float>>? listener = null) : IAudioOutput
{
    /// <summary>Seconds. What a computer slept through is not made up for.</summary>
    private const double LongestFrame = 60;

    private readonly float[] _block = new float[2 * 512];
    private Render? _render;
    private double _due;

    public void Start(Render render) => _render = render;

    public void Advance(double seconds)
    {
        _due += Math.Min(seconds, LongestFrame) * AudioSystem.Rate;
        // Sums of frame times miss round values by a hair.
        for (int count; (count = (int)Math.Min(_due + 1e-3, _block.Length / 2)) > 0; _due -= count)
        {
            var block = _block.AsSpan(0, 2 * count);
            _render?.Invoke(block);
            listener?.Invoke(block);
        }
    }

    public void Dispose() => _render = null;
}
