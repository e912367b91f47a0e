using System.Collections;
using System.Runtime.CompilerServices;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Timing;

/// <summary>
/// An iterator that runs across frames. Iterators that it yields are nested: they end with it. Another routine that it
/// yields is only waited for. A task that it yields and that fails ends it.
/// </summary>
public sealed class Routine
{
    private readonly RoutineRunner _runner;
    private readonly Stack<IEnumerator> _nested = new();
    private readonly List<Action> _whenDone = [];
    private object? _wait;
    private long _waitingSince;
    private bool _moving;
    private bool _stopAsked;

    internal Routine(RoutineRunner runner, Component owner, IEnumerator steps)
    {
        _runner = runner;
        Owner = owner;
        _nested.Push(steps);
    }

    public Component Owner { get; }

    public bool IsDone { get; private set; }

    /// <summary>Ended before its last step: stopped, or by an exception.</summary>
    public bool WasStopped { get; private set; }

    /// <summary>An exception ended it, which is in the log.</summary>
    public bool HasFailed { get; private set; }

    internal bool WaitsForEndOfFrame => !IsDone && _wait == Wait.EndOfFrame;

    /// <summary>Lets a task wait for this routine.</summary>
    public TaskAwaiter GetAwaiter()
    {
        var done = new TaskCompletionSource();
        if (IsDone)
            done.SetResult();
        else
            _whenDone.Add(done.SetResult);
        return done.Task.GetAwaiter();
    }

    /// <summary>
    /// Ends it and what is nested in it, "finally" blocks included. From within, it runs on to its next wait first.
    /// </summary>
    public void Stop()
    {
        if (IsDone)
            return;
        _stopAsked = true;
        if (!_moving)
            End(stopped: true);
    }

    internal void Begin()
    {
        _runner.Add(this);
        Step();
    }

    /// <summary>Goes on if the wait is over. A wait lasts until a later frame at least.</summary>
    internal void Poll()
    {
        if (!IsDone && !_moving && _waitingSince < _runner.Clock.Frame && IsWaitOver())
            Step();
    }

    internal void Step()
    {
        _moving = true;
        try
        {
            ThrowIfFailed();
            while (!_stopAsked && _nested.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                    (_nested.Pop() as IDisposable)?.Dispose();
                else if (steps.Current is IEnumerator inner)
                    _nested.Push(inner);
                else if (!BeginWait(steps.Current))
                    return;
            }
        }
        catch (Exception error) when (!_runner.StopsOnErrors)
        {
            Log.Error("Routine", $"{Owner} failed", error);
            HasFailed = _stopAsked = true;
        }
        finally
        {
            _moving = false;
            if (_stopAsked || _nested.Count == 0)
                End(_stopAsked);
        }
    }

    /// <returns>True if there is nothing to wait for.</returns>
    private bool BeginWait(object? wait)
    {
        _wait = wait;
        if (wait is Routine { IsDone: true, WasStopped: false } or Task { IsCompleted: true })
        {
            ThrowIfFailed();
            return true;
        }
        _waitingSince = _runner.Clock.Frame;
        switch (wait)
        {
            case null or Task or ITween:
                break;
            case Wait timed:
                timed.Begin(_runner.Clock);
                break;
            case Routine other:
                other._whenDone.Add(() => GoOnAfter(other));
                break;
            default:
                throw new InvalidOperationException($"{Owner}: a routine cannot wait for a {wait.GetType().Name}.");
        }
        return false;
    }

    /// <summary>A failed task ends the routine where it is waited for, as "await" would.</summary>
    private void ThrowIfFailed()
    {
        if (_wait is Task { IsFaulted: true } task)
            task.GetAwaiter().GetResult();
    }

    private void GoOnAfter(Routine other)
    {
        // After a stop the wait ends in the next frame, by polling: whoever stopped it has the word until then.
        if (!IsDone && !_moving && _wait == other && !other.WasStopped)
            Step();
    }

    private bool IsWaitOver() => _wait switch
    {
        null => true,
        Wait wait => wait != Wait.EndOfFrame && wait.IsOver(_runner.Clock),
        Task task => task.IsCompleted,
        Routine other => other.IsDone,
        ITween tween => tween.IsDone,
        _ => true,
    };

    private void End(bool stopped)
    {
        if (IsDone)
            return;
        IsDone = true;
        WasStopped = stopped;
        while (_nested.TryPop(out var steps))
            Dispose(steps);
        foreach (var action in _whenDone)
            action();
        _whenDone.Clear();
    }

    private void Dispose(IEnumerator steps)
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception error) when (!_runner.StopsOnErrors)
        {
            Log.Error("Routine", $"{Owner} failed while it was cleaned up", error);
        }
    }
}
