/*
 * Checks that async methods run in step with the world's frames. Local async functions are started
 * with Forget or as async void and run at once up to their first unfinished await; what follows
 * comes when _test.Frame runs the world. The tests then look at a counter, a flag, a thread id or
 * the log.
 */
using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Tests.Timing;

public sealed class TaskTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void ALoopOfShortDelaysTurnsOnceAFrame()
    {
        int turns = 0;
        Turn().Forget("Turning");

        _test.Frames(10);

        // A frame lasts about 16.7 ms, so delays of 1 ms chained within one frame could give some
        // 16 turns. One turn a frame gives 10, or 9 if the first frame doesn't count.
        Assert.InRange(turns, 9, 10);

        async Task Turn()
        {
            while (true)
            {
                await _test.World.Tasks.Delay(1);
                turns++;
            }
        }
    }

    [Fact]
    public void BackgroundWorkComesBackToTheMainThread()
    {
        int thread = 0;
        Work().Forget("Working");

        // The condition is called again and again on this thread, and each call runs a frame in
        // which the waiting code can come back. The minute is an upper limit, not a pause.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                _test.Frame();
                return thread != 0;
            },
            TimeSpan.FromMinutes(1)));
        Assert.Equal(Environment.CurrentManagedThreadId, thread);

        async Task Work()
        {
            // The sleep runs on a pool thread; the id stored after the await must nevertheless be
            // that of the thread running the frames.
            await Task.Run(static () => Thread.Sleep(1));
            thread = Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void AFailureThatNobodyAwaitsIsLoggedAndNothingStops()
    {
        Fail().Forget("Saving");
        AsyncVoid();

        _test.Frames(3);

        Assert.Equal(2, _test.Lines.Count(static line => line.Error is IOException));

        async Task Fail()
        {
            await Task.Yield();
            throw new IOException();
        }

        // An async void method returns no task that could hold its exception, so the failure
        // reaches the log by another way than the one passed to Forget. Both must arrive, hence
        // the count of 2.
        async void AsyncVoid()
        {
            await Task.Yield();
            throw new IOException();
        }
    }

    [Fact]
    public void TasksAndRoutinesWaitForEachOther()
    {
        bool done = false;
        Both().Forget("Both");

        _test.Frame();
        Assert.False(done);
        // The first frame is too short for the delay of 500 ms and this one is long enough. The
        // three after it let the result pass from the delay to the routine and on to the awaiting
        // task.
        _test.Frame(1);
        _test.Frames(3);
        Assert.True(done);

        async Task Both()
        {
            await _test.Run(WaitForTask());
            done = true;
        }

        IEnumerator WaitForTask()
        {
            yield return _test.World.Tasks.Delay(500);
        }
    }

    [Fact]
    public void ACancelledDelayEndsInTheNextFrame()
    {
        using var cancel = new CancellationTokenSource();
        // The delay of 100 s can't run out in one short frame, so the cancellation is what ends
        // it.
        var delay = _test.World.Tasks.Delay(100_000, cancel.Token);

        cancel.Cancel();
        _test.Frame();

        Assert.True(delay.IsCanceled);
    }
}
