namespace Mirevo.Engine.Timing;

/// <summary>All clocks of a world. They read one source and advance once a frame, except for real time.</summary>
public sealed class Clock
{
    private const int MostPhysicsSteps = 5;

    /// <summary>Seconds. If more have passed since the last frame, the computer slept, and nobody used that time.</summary>
    private const double LongestFrame = 10;

    private readonly TimeProvider _source;
    private readonly long _start;
    private double _physicsDebt;
    private double _slept;

    internal Clock(TimeProvider source)
    {
        _source = source;
        _start = source.GetTimestamp();
    }

    /// <summary>1 is normal speed; at 0 game time stands still.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Seconds of a physics step.</summary>
    public float FixedStep { get; set; } = 0.02f;

    /// <summary>Frames begun so far.</summary>
    public long Frame { get; private set; }

    /// <summary>Game time at the start of this frame, in seconds.</summary>
    public double Time { get; private set; }

    /// <summary>Game time since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>The same at normal speed, also in a pause.</summary>
    public double UnscaledTime { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary>Seconds since the world began, right now.</summary>
    public double RealTime => _source.GetElapsedTime(_start).TotalSeconds;

    public DateTime UtcNow => _source.GetUtcNow().UtcDateTime;

    /// <summary>Files get it with its offset.</summary>
    public DateTime LocalNow => DateTime.SpecifyKind(_source.GetLocalNow().DateTime, DateTimeKind.Local);

    internal void Advance()
    {
        Frame++;
        _slept = Math.Max(_slept, RealTime - UnscaledTime - LongestFrame);
        double now = RealTime - _slept;
        UnscaledDelta = (float)(now - UnscaledTime);
        UnscaledTime = now;
        Delta = UnscaledDelta * TimeScale;
        Time += Delta;
        _physicsDebt += Delta;
    }

    internal int TakePhysicsSteps()
    {
        int steps = (int)(_physicsDebt / FixedStep + 1e-6);
        _physicsDebt = Math.Max(0, _physicsDebt - steps * (double)FixedStep);
        return Math.Min(steps, MostPhysicsSteps);
    }
}
