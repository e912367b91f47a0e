using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Timing;

/// <summary>A value on its way. A routine can yield it to wait for its end.</summary>
public interface ITween
{
    bool IsDone { get; }

    /// <summary>Stays where it is; the completion callback is not called.</summary>
    void Kill();

    /// <summary>Jumps to the end and calls back.</summary>
    void Finish();

    internal object? Target { get; }

    internal void Advance(Clock clock);
}

/// <summary>Starts tweens; the chained calls that follow take effect before the first step.</summary>
public static class Tween
{
    public static Tween<float> Float(float from, float to, float seconds, Action<float> set) =>
        Start(new Tween<float>(from, to, seconds, static (a, b, t) => a + (b - a) * t, set));

    public static Tween<Vector2> Vector(Vector2 from, Vector2 to, float seconds, Action<Vector2> set) =>
        Start(new Tween<Vector2>(from, to, seconds, static (a, b, t) => a + (b - a) * t, set));

    public static Tween<Vector3> Vector(Vector3 from, Vector3 to, float seconds, Action<Vector3> set) =>
        Start(new Tween<Vector3>(from, to, seconds, static (a, b, t) => a + (b - a) * t, set));

    public static Tween<Vector4> Colour(Vector4 from, Vector4 to, float seconds, Action<Vector4> set) =>
        Start(new Tween<Vector4>(from, to, seconds, static (a, b, t) => a + (b - a) * t, set));

    public static Tween<Quaternion> Rotation(Quaternion from, Quaternion to, float seconds, Action<Quaternion> set) =>
        Start(new Tween<Quaternion>(from, to, seconds, Quaternion.Slerp, set));

    private static Tween<T> Start<T>(Tween<T> tween)
    {
        World.Current.Tweens.Add(tween);
        return tween;
    }
}

public sealed class Tween<T> : ITween
{
    private readonly T _from;
    private readonly T _to;
    private readonly float _seconds;
    private readonly Func<T, T, float, T> _mix;
    private readonly Action<T> _set;
    private Ease _ease;
    private float _delay;
    private bool _isReal;
    private object? _target;
    private Action? _whenDone;
    private float _elapsed;

    internal Tween(T from, T to, float seconds, Func<T, T, float, T> mix, Action<T> set)
    {
        _from = from;
        _to = to;
        _seconds = seconds;
        _mix = mix;
        _set = set;
    }

    public bool IsDone { get; private set; }

    /// <summary>Where it ends.</summary>
    public T Goal => _to;

    object? ITween.Target => _target;

    public Tween<T> Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Tween<T> Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Runs while game time stands still, as all of the interface does.</summary>
    public Tween<T> Unscaled()
    {
        _isReal = true;
        return this;
    }

    /// <summary>Whom it belongs to: <see cref="TweenRunner"/> can end it by that, and it ends when that is destroyed.</summary>
    public Tween<T> For(object target)
    {
        _target = target;
        return this;
    }

    public Tween<T> Then(Action whenDone)
    {
        _whenDone += whenDone;
        return this;
    }

    public void Kill() => IsDone = true;

    public void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        _set(_to);
        _whenDone?.Invoke();
    }

    void ITween.Advance(Clock clock)
    {
        if (_target is SceneItem item && !item.Exists())
            Kill();
        if (IsDone)
            return;
        _elapsed += _isReal ? clock.UnscaledDelta : clock.Delta;
        float time = _elapsed - _delay;
        if (time >= _seconds)
            Finish();
        else if (time >= 0)
            _set(_mix(_from, _to, _ease.Apply(time / _seconds)));
    }
}
