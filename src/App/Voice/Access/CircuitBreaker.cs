namespace Mirevo.Voice.Access;

public enum CircuitState
{
    /// <summary>Calls pass.</summary>
    Closed,

    /// <summary>Calls are refused for a while.</summary>
    Open,

    /// <summary>Calls pass, and the next outcome decides.</summary>
    HalfOpen,
}

/// <summary>A call was refused because earlier ones failed.</summary>
public sealed class CircuitBreakerOpenException(string message) : Exception(message);

/// <summary>Spares a service that has failed several times in a row, and tries it again later.</summary>
/// <param name="failureThreshold">Failures in a row that open the circuit.</param>
/// <param name="cooldownPeriod">How long it stays open; 30 seconds if not given.</param>
public sealed class CircuitBreaker(int failureThreshold, TimeSpan? cooldownPeriod = null, TimeProvider? time = null)
{
    private readonly TimeProvider _time = time ?? TimeProvider.System;
    private readonly TimeSpan _cooldown = cooldownPeriod ?? TimeSpan.FromSeconds(30);
    private DateTimeOffset _opened;

    /// <summary>With the old and the new state.</summary>
    public event Action<CircuitState, CircuitState>? OnStateChanged;

    public CircuitState State { get; private set; }

    public int FailureCount { get; private set; }

    /// <summary>Zero unless it is open.</summary>
    public TimeSpan TimeUntilRetry
    {
        get
        {
            var left = _cooldown - (_time.GetUtcNow() - _opened);
            return State == CircuitState.Open && left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <exception cref="CircuitBreakerOpenException">The circuit is open; the action did not run.</exception>
    public async Task ExecuteAsync(Func<Task> action)
    {
        if (State == CircuitState.Open && TimeUntilRetry == TimeSpan.Zero)
            MoveTo(CircuitState.HalfOpen);
        if (State == CircuitState.Open)
            throw new CircuitBreakerOpenException(
                FormattableString.Invariant($"Circuit breaker is open. Retry in {TimeUntilRetry.TotalSeconds:F1} seconds."));
        try
        {
            await action();
        }
        catch
        {
            RecordFailure();
            throw;
        }
        RecordSuccess();
    }

    /// <summary>For calls that were not made through <see cref="ExecuteAsync"/>.</summary>
    public void RecordSuccess()
    {
        if (State == CircuitState.Open)
            return;
        MoveTo(CircuitState.Closed);
        FailureCount = 0;
    }

    public void RecordFailure()
    {
        FailureCount++;
        if (State == CircuitState.Open || (State == CircuitState.Closed && FailureCount < failureThreshold))
            return;
        _opened = _time.GetUtcNow();
        MoveTo(CircuitState.Open);
    }

    private void MoveTo(CircuitState state)
    {
        var before = State;
        State = state;
        if (before != state)
            OnStateChanged?.Invoke(before, state);
    }
}
