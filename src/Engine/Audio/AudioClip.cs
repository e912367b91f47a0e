namespace Mirevo.Engine.Audio;

/// <summary>Sound in memory: samples from -1 to 1, those of one moment side by side.</summary>
/// <param name="name">For logs and look-ups.</param>
/// <param name="samples">Of all channels; the clip keeps the array.</param>
/// <param name="rate">Samples a second in each channel.</param>
public sealed class AudioClip(string name, float[] samples, int channels, int rate)
{
    public const int MostChannels = 8;

    public string Name { get; set; } = name;

    public int Channels { get; } = channels is >= 1 and <= MostChannels
        ? channels
        : throw new ArgumentOutOfRangeException(nameof(channels), channels, $"Clip \"{name}\" cannot have so many.");

    public int Rate { get; } = rate;

    /// <summary>Samples in each channel.</summary>
    public int Length => Samples.Length / Channels;

    public float Seconds => Length / (float)Rate;

    internal float[] Samples { get; } = samples;

    /// <summary>A clip to write into.</summary>
    /// <param name="length">Samples in each channel.</param>
    public static AudioClip Silent(string name, int length, int channels, int rate) =>
        new(name, new float[length * channels], channels, rate);

    /// <summary>Copies all channels from a place on, and goes on at the start when it reaches the end.</summary>
    /// <param name="start">Counted in each channel.</param>
    public void Read(Span<float> target, int start = 0)
    {
        for (int at = PlaceOf(start); target.Length > 0; at = 0)
        {
            var piece = Samples.AsSpan(at, Math.Min(Samples.Length - at, target.Length));
            piece.CopyTo(target);
            target = target[piece.Length..];
        }
    }

    /// <summary>Replaces samples in the same way.</summary>
    public void Write(ReadOnlySpan<float> source, int start = 0)
    {
        for (int at = PlaceOf(start); source.Length > 0; at = 0)
        {
            var piece = source[..Math.Min(Samples.Length - at, source.Length)];
            piece.CopyTo(Samples.AsSpan(at));
            source = source[piece.Length..];
        }
    }

    private int PlaceOf(int start) => Length > 0
        ? start % Length * Channels
        : throw new InvalidOperationException($"Clip \"{Name}\" is empty.");
}
