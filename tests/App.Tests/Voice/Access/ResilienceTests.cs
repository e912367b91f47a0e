/*
 * Checks the two guards around calls that may fail: a circuit breaker that refuses calls for a
 * while after repeated failures, and a retry policy that waits longer before each new attempt.
 * Both tests move time by hand, the first through ManualTime and the second by running the
 * application.
 */
using Mirevo.Engine.Timing;
using Mirevo.Voice.Access;

namespace Mirevo.App.Tests.Voice.Access;

public sealed class ResilienceTests
{
    [Fact]
    public async Task AfterThreeFailuresTheServiceIsSparedAndThenTriedAgain()
    {
        var time = new ManualTime();
        var breaker = new CircuitBreaker(failureThreshold: 3, time: time);
        var changes = new List<CircuitState>();
        breaker.OnStateChanged += (_, state) => changes.Add(state);
        for (int i = 0; i < 3; i++)
            await Assert.ThrowsAsync<IOException>(() => breaker.ExecuteAsync(Fail));

        // The breaker opened at 0 s and stays open for 30 s, so after 10 s the refusal names the
        // 20 that remain.
        time.Advance(10);
        var refusal = await Assert.ThrowsAsync<CircuitBreakerOpenException>(() => breaker.ExecuteAsync(Fail));
        Assert.Equal("Circuit breaker is open. Retry in 20.0 seconds.", refusal.Message);
        // At 30 s one call is let through, which is why the IOException comes back instead of a
        // refusal. Its single failure opens the circuit again for a full 30 s.
        time.Advance(20);
        await Assert.ThrowsAsync<IOException>(() => breaker.ExecuteAsync(Fail));
        time.Advance(30);
        await breaker.ExecuteAsync(static () => Task.CompletedTask);

        Assert.Equal([CircuitState.Open, CircuitState.HalfOpen, CircuitState.Open, CircuitState.HalfOpen, CircuitState.Closed], changes);
        Assert.Equal(0, breaker.FailureCount);
    }

    [Fact]
    public void WaitsGrowBetweenAttempts()
    {
        using var app = new TestApp();
        // The waits double from 1 s to 2 s, so the attempts fall at 0, 1 and 3 s; the limit of 10
        // s is not reached. Without jitter the times can be compared exactly.
        var policy = new RetryPolicy(maxAttempts: 3, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(10), useJitter: false);
        var attempts = new List<double>();
        // The task is kept and not awaited here, since app.Run below has to move the clock that it
        // waits by.
        var failing = policy.ExecuteAsync<int>(() =>
        {
            attempts.Add(app.World.Clock.RealTime);
            throw new IOException("gone");
        });
        app.Run(4);

        Assert.Equal([0, 1, 3], attempts.Select(static time => Math.Round(time, 1)));
        // Task.Exception wraps the error in an AggregateException, and the policy's own error in
        // turn carries the last failure.
        var error = Assert.IsType<RetryExhaustedException>(failing.Exception!.InnerException);
        Assert.Equal(("Operation failed after 3 attempts", "gone"), (error.Message, error.InnerException!.Message));
    }

    private static Task Fail() => Task.FromException(new IOException("gone"));
}
