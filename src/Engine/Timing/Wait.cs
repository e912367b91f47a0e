namespace Mirevo.Engine.Timing;

/// <summary>
/// What a routine can yield, beside null for one frame, a task, another routine, a tween, and a nested iterator.
/// </summary>
public abstract class Wait
{
    /// <summary>Until this frame is drawn.</summary>
    public static Wait EndOfFrame { get; } = new FrameEnd();

    public static Wait Seconds(float gameTime) => new Span(gameTime, isReal: false);

    /// <summary>Goes on while game time stands still.</summary>
    public static Wait RealSeconds(float seconds) => new Span(seconds, isReal: true);

    public static Wait Until(Func<bool> condition) => new Condition(condition);

    public static Wait While(Func<bool> condition) => new Condition(() => !condition());

    internal virtual void Begin(Clock clock)
    {
    }

    internal abstract bool IsOver(Clock clock);

    private sealed class FrameEnd : Wait
    {
        internal override bool IsOver(Clock clock) => true;
    }

    private sealed class Span(float seconds, bool isReal) : Wait
    {
        private double _end;

        internal override void Begin(Clock clock) => _end = Now(clock) + seconds;

        // Sums of frame times miss round values by a hair.
        internal override bool IsOver(Clock clock) => Now(clock) >= _end - 1e-6;

        private double Now(Clock clock) => isReal ? clock.UnscaledTime : clock.Time;
    }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver(Clock clock) => condition();
    }
}
