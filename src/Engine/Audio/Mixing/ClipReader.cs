namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Reads clips at any speed, in pieces of up to a block. Each thread has its own.</summary>
internal sealed class ClipReader
{
    /// <summary>Samples of the clip for one of the mix, at most.</summary>
    private const int FastestStep = 8;

    private const int MostSamples = FastestStep * StereoBlock.Length + Interpolation.Taps + 1;

    private readonly float[] _samples = new float[MostSamples * AudioClip.MostChannels];
    private readonly float[] _channel = new float[MostSamples];

    /// <summary>What was read; of a clip with one channel it is in both.</summary>
    public StereoBlock Block { get; } = new();

    public static double StepOf(AudioClip clip, float pitch) =>
        Math.Clamp((double)pitch * clip.Rate / AudioSystem.Rate, 0, FastestStep);

    /// <summary>Reads from a place that may lie between samples or outside the clip, where all is silent.</summary>
    public void Read(AudioClip clip, double start, double step, bool loops, int count)
    {
        int first = (int)Math.Floor(start) - Interpolation.Before;
        double at = start - first;
        int length = (int)(at + step * count) + Interpolation.Taps - Interpolation.Before;
        var samples = _samples.AsSpan(0, length * clip.Channels);
        if (loops)
            clip.Read(samples, (first % clip.Length + clip.Length) % clip.Length);
        else
            ReadOnce(clip, samples, first);
        Interpolation.Read(Separate(samples, 0, clip.Channels), at, step, Block.Left.AsSpan(0, count));
        if (clip.Channels > 1)
            Interpolation.Read(Separate(samples, 1, clip.Channels), at, step, Block.Right.AsSpan(0, count));
        else
            Block.Left.AsSpan(0, count).CopyTo(Block.Right);
    }

    private static void ReadOnce(AudioClip clip, Span<float> target, int first)
    {
        target.Clear();
        int from = Math.Clamp(first, 0, clip.Length);
        int to = Math.Clamp(first + target.Length / clip.Channels, from, clip.Length);
        if (to > from)
            clip.Read(target.Slice((from - first) * clip.Channels, (to - from) * clip.Channels), from);
    }

    private ReadOnlySpan<float> Separate(ReadOnlySpan<float> samples, int channel, int channels)
    {
        if (channels == 1)
            return samples;
        int length = samples.Length / channels;
        for (int i = 0; i < length; i++)
            _channel[i] = samples[i * channels + channel];
        return _channel.AsSpan(0, length);
    }
}
