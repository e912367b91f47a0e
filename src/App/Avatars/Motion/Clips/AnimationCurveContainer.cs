namespace Mirevo.Avatars.Motion.Clips;

/// <summary>How one number of an object changes, such as "localPosition.x".</summary>
public sealed record AnimationCurveContainer(string PropertyName)
{
    private readonly List<(float Time, float Value)> _keys = [];

    public IReadOnlyList<(float Time, float Value)> AnimCurve => _keys;

    /// <summary>The curve is level there.</summary>
    public void AddValue(float time, float value) => _keys.Add((time, value));

    /// <summary>Before the first key and after the last one, theirs.</summary>
    public float Evaluate(float time)
    {
        int next = _keys.BinarySearch((time, float.MaxValue));
        next = next < 0 ? ~next : next;
        if (next == 0 || next == _keys.Count)
            return _keys[Math.Min(next, _keys.Count - 1)].Value;
        var (from, to) = (_keys[next - 1], _keys[next]);
        float share = (time - from.Time) / (to.Time - from.Time);
        return float.Lerp(from.Value, to.Value, share * share * (3 - (2 * share)));
    }
}
