namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Turns a click into a short rush, so that single echoes are not heard: four all-pass filters in a row.</summary>
internal sealed class Diffuser
{
    private const float Spread = 0.7f;

    private static readonly int[] _lengths = [211, 347, 571, 929];

    private readonly float[][] _lines;
    private readonly int[] _at = new int[_lengths.Length];

    /// <param name="shift">Samples that make one ear differ from the other.</param>
    public Diffuser(float size, int shift) =>
        _lines = [.. _lengths.Select(length => new float[(int)(length * size) + shift])];

    public float Step(float sample)
    {
        for (int i = 0; i < _lines.Length; i++)
        {
            float[] line = _lines[i];
            ref int at = ref _at[i];
            float old = line[at];
            float fresh = sample - Spread * old;
            line[at] = fresh;
            at = at + 1 == line.Length ? 0 : at + 1;
            sample = old + Spread * fresh;
        }
        return sample;
    }
}
