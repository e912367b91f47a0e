using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Mirevo.Voice;

/// <summary>Carries events from any thread to the one that handles them, in their order.</summary>
/// <param name="maxSize">
/// A full queue refuses new events; 0 for no limit. Threads that add some at the same moment may go one beyond it each.
/// </param>
public sealed class EventQueue<T>(int maxSize)
{
    private readonly ConcurrentQueue<T> _queue = new();

    public int Count => _queue.Count;

    public bool IsEmpty => _queue.IsEmpty;

    /// <returns>False if the queue is full: the event is lost then.</returns>
    public bool Enqueue(T item)
    {
        if (maxSize > 0 && Count >= maxSize)
            return false;
        _queue.Enqueue(item);
        return true;
    }

    public bool TryDequeue([MaybeNullWhen(false)] out T item) => _queue.TryDequeue(out item);

    public bool TryPeek([MaybeNullWhen(false)] out T item) => _queue.TryPeek(out item);

    /// <summary>Takes out what is there now.</summary>
    public T[] DequeueAll()
    {
        var items = new List<T>();
        ProcessBatch(items.Add, Count);
        return [.. items];
    }

    public void Clear() => _queue.Clear();

    /// <summary>Handles events until there are none, those included that come meanwhile.</summary>
    /// <returns>How many there were.</returns>
    public int ProcessAll(Action<T> callback) => ProcessBatch(callback, int.MaxValue);

    public int ProcessBatch(Action<T> callback, int maxItems)
    {
        ArgumentNullException.ThrowIfNull(callback);
        int count = 0;
        for (; count < maxItems && TryDequeue(out var item); count++)
            callback(item);
        return count;
    }

    /// <summary>A copy; the events stay.</summary>
    public T[] ToArray() => _queue.ToArray();
}
