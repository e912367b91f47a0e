namespace Mirevo.Engine.Audio.Mixing;

/// <summary>
/// The sound of a room: eight echoes of different lengths that feed one another and lose their highs on the way.
/// </summary>
internal sealed class Reverb
{
    private const int Count = 8;

    // Samples in the largest room. Without common factors, echoes do not pile up.
    private static readonly int[] _lengths = [907, 1303, 1777, 2357, 3061, 3907, 4951, 6301];

    private readonly Echo[] _echoes = new Echo[Count];
    private readonly Diffuser _left;
    private readonly Diffuser _right;
    private readonly float _level;
    private readonly int _restLength;
    private int _quiet;

    /// <param name="size">Of the room, up to 1.</param>
    /// <param name="seconds">Until a sound has faded by 60 dB.</param>
    /// <param name="damping">How much of the highs each echo loses, 0 to 1.</param>
    /// <param name="level">Amplitude of what comes back.</param>
    public Reverb(float size, float seconds, float damping, float level)
    {
        _level = level;
        for (int i = 0; i < Count; i++)
        {
            int length = (int)(_lengths[i] * size);
            float feedback = MathF.Pow(10, -3 * length / (seconds * AudioSystem.Rate));
            _echoes[i] = new Echo(length, feedback, damping);
        }
        _left = new Diffuser(size, shift: 0);
        _right = new Diffuser(size, shift: 23);
        _restLength = (int)(2 * seconds * AudioSystem.Rate);
    }

    /// <summary>Adds what the room answers to the input.</summary>
    public void Process(StereoBlock input, StereoBlock output)
    {
        // PERF: long after the last sound there is nothing left to compute, and numbers near 0 are slow.
        bool isSilent = IsSilent(input);
        _quiet = isSilent ? Math.Min(_quiet + StereoBlock.Length, _restLength) : 0;
        if (_quiet == _restLength)
            return;
        for (int i = 0; i < StereoBlock.Length; i++)
        {
            var (left, right) = Step(_left.Step(input.Left[i]), _right.Step(input.Right[i]));
            output.Left[i] += left;
            output.Right[i] += right;
        }
    }

    private static bool IsSilent(StereoBlock block) =>
        !block.Left.ContainsAnyExcept(0) && !block.Right.ContainsAnyExcept(0);

    private (float Left, float Right) Step(float left, float right)
    {
        float sum = 0, even = 0, odd = 0;
        for (int i = 0; i < Count; i += 2)
        {
            float a = _echoes[i].Read();
            float b = _echoes[i + 1].Read();
            sum += a + b;
            // Signs that differ keep the two ears apart.
            even += (i & 2) == 0 ? a : -a;
            odd += (i & 2) == 0 ? b : -b;
        }
        // Each echo goes on in all others: the reflection keeps the energy and only spreads it.
        float shared = sum * (2f / Count);
        for (int i = 0; i < Count; i += 2)
        {
            _echoes[i].Write(left - shared);
            _echoes[i + 1].Write(right - shared);
        }
        return (even * _level, odd * _level);
    }
}
