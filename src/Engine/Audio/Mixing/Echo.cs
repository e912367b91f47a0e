namespace Mirevo.Engine.Audio.Mixing;

/// <summary>One way of sound through a room and back.</summary>
internal sealed class Echo(int length, float feedback, float damping)
{
    private readonly float[] _line = new float[length];
    private int _at;
    private float _last;

    /// <summary>What comes back now; call it once before each <see cref="Write"/>.</summary>
    public float Read()
    {
        _last += (_line[_at] * feedback - _last) * (1 - damping);
        return _last;
    }

    /// <param name="heard">What is sent on its way along with what came back.</param>
    public void Write(float heard)
    {
        _line[_at] = heard + _last;
        if (++_at == _line.Length)
            _at = 0;
    }
}
