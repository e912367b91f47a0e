namespace Mirevo.Voice.Access;

/// <summary>All attempts failed; the last failure lies within.</summary>
public sealed class RetryExhaustedException(string message, Exception? inner) : Exception(message, inner);

/// <summary>Repeats what failed, after waits that grow. Failures are counted until one call succeeds.</summary>
public sealed class RetryPolicy(
    int maxAttempts, TimeSpan initialDelay, TimeSpan maxDelay, double backoffMultiplier = 2, bool useJitter = true)
{
    /// <summary>Failures since the last success.</summary>
    public int CurrentAttempt { get; private set; }

    public bool IsExhausted => CurrentAttempt >= maxAttempts;

    /// <param name="shouldRetry">Whether another attempt makes sense after this failure; null for always.</param>
    /// <exception cref="RetryExhaustedException">All attempts failed.</exception>
    public async Task<T> ExecuteAsync<T>(Func<Task<T>> action, Func<Exception, bool>? shouldRetry = null)
    {
        Exception? last = null;
        while (!IsExhausted)
        {
            try
            {
                var result = await action();
                Reset();
                return result;
            }
            catch (Exception error) when (shouldRetry?.Invoke(error) != false)
            {
                last = error;
            }
            var delay = RecordAttempt();
            if (!IsExhausted)
                await MVAsyncUtilities.Delay((int)delay.TotalMilliseconds);
        }
        throw new RetryExhaustedException($"Operation failed after {maxAttempts} attempts", last);
    }

    /// <summary>Counts a failure.</summary>
    /// <returns>How long to wait before the next attempt; zero if there is none.</returns>
    public TimeSpan RecordAttempt()
    {
        var delay = GetNextDelay();
        CurrentAttempt++;
        return delay;
    }

    public TimeSpan GetNextDelay()
    {
        if (IsExhausted)
            return TimeSpan.Zero;
        double seconds = Math.Min(
            initialDelay.TotalSeconds * Math.Pow(backoffMultiplier, CurrentAttempt), maxDelay.TotalSeconds);
        return TimeSpan.FromSeconds(useJitter ? seconds * (0.75 + 0.5 * Random.Shared.NextDouble()) : seconds);
    }

    public void Reset() => CurrentAttempt = 0;
}
