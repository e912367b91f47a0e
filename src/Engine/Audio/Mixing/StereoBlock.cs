namespace Mirevo.Engine.Audio.Mixing;

/// <summary>A few milliseconds of sound on the mixing thread, a channel in each array.</summary>
internal sealed class StereoBlock
{
    /// <summary>Samples in a block. Volumes move within one, so it is also the length of the shortest fade.</summary>
    public const int Length = 256;

    public float[] Left { get; } = new float[Length];

    public float[] Right { get; } = new float[Length];

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    /// <summary>Adds another block, whose volume moves evenly from one value to another.</summary>
    public void Add(StereoBlock other, float from = 1, float to = 1)
    {
        Add(other.Left, Left, from, to);
        Add(other.Right, Right, from, to);
    }

    public static void Add(ReadOnlySpan<float> source, Span<float> target, float from, float to)
    {
        if (from == 0 && to == 0)
            return;
        float step = (to - from) / source.Length;
        for (int i = 0; i < source.Length; i++)
            target[i] += source[i] * (from += step);
    }

    public void Fade(float from, float to)
    {
        if (from == 1 && to == 1)
            return;
        float step = (to - from) / Length;
        for (int i = 0; i < Length; i++)
        {
            from += step;
            Left[i] *= from;
            Right[i] *= from;
        }
    }
}
