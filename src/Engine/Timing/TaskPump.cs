using System.Collections.Concurrent;

namespace Mirevo.Engine.Timing;

/// <summary>Brings tasks back to the main thread, once a frame after the routines.</summary>
public sealed class TaskPump : SynchronizationContext
{
    private readonly World _world;
    private readonly Thread _thread = Thread.CurrentThread;
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _waiting = new();
    private readonly List<Pause> _pauses = [];

    internal TaskPump(World world) => _world = world;

    /// <summary>Waits in real time, measured by the world's own source. Call it on the main thread.</summary>
    public Task Delay(int milliseconds, CancellationToken token = default) =>
        Begin(static clock => clock.RealTime, milliseconds / 1000.0, token);

    /// <summary>Waits in game time, which stands still during a hard pause. Call it on the main thread.</summary>
    public Task GameDelay(float seconds, CancellationToken token = default) =>
        Begin(static clock => clock.Time, seconds, token);

    public override void Post(SendOrPostCallback call, object? state) => _waiting.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Thread.CurrentThread != _thread)
            throw new NotSupportedException("Nothing waits for the main thread: use Post.");
        call(state);
    }

    /// <summary>What is under way never comes back, and is forgotten with whoever waits for it.</summary>
    internal void Clear()
    {
        _waiting.Clear();
        _pauses.Clear();
    }

    internal void Pump()
    {
        EndPauses();
        // Only what waited when this began: a task that comes back at once has its turn in the next frame.
        for (int count = _waiting.Count; count > 0 && _waiting.TryDequeue(out var item); count--)
        {
            try
            {
                item.Call(item.State);
            }
            catch (Exception error) when (!_world.StopsOnErrors)
            {
                Log.Error("Task", "A task that nobody awaits failed", error);
            }
        }
    }

    private Task Begin(Func<Clock, double> now, double seconds, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        var pause = new Pause(now, now(_world.Clock) + seconds, token);
        _pauses.Add(pause);
        return pause.Task;
    }

    private void EndPauses()
    {
        if (_pauses.Count == 0)
            return;
        int count = _pauses.Count;
        for (int i = 0; i < count; i++)
            _pauses[i].EndIfDue(_world.Clock);
        _pauses.RemoveAll(static pause => pause.Task.IsCompleted);
    }

    private sealed class Pause(Func<Clock, double> now, double end, CancellationToken token)
    {
        // Continuations are posted, never run in the middle of the list.
        private readonly TaskCompletionSource _done = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Task Task => _done.Task;

        public void EndIfDue(Clock clock)
        {
            if (token.IsCancellationRequested)
                _done.TrySetCanceled(token);
            else if (now(clock) >= end - 1e-6)
                _done.TrySetResult();
        }
    }
}
