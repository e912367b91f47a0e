using System.Diagnostics.CodeAnalysis;

namespace Mirevo.Voice;

/// <summary>
/// Carries events from any thread to the one that handles them, in their order. Callbacks run outside the lock, so they
/// may add more.
/// </summary>
/// <param name="maxSize">A full queue refuses new events; 0 for no limit.</param>
public sealed class EventQueue<T>(int maxSize)
{
    private readonly Lock _lock = new();
    private readonly Queue<T> _queue = new();

    public int Count
    {
        get
        {
            lock (_lock)
                return _queue.Count;
        }
    }

    public bool IsEmpty => Count == 0;

    /// <returns>False if the queue is full: the event is lost then.</returns>
    public bool Enqueue(T item)
    {
        lock (_lock)
        {
            if (maxSize > 0 && _queue.Count >= maxSize)
                return false;
            _queue.Enqueue(item);
            return true;
        }
    }

    public bool TryDequeue([MaybeNullWhen(false)] out T item)
    {
        lock (_lock)
            return _queue.TryDequeue(out item);
    }

    public bool TryPeek([MaybeNullWhen(false)] out T item)
    {
        lock (_lock)
            return _queue.TryPeek(out item);
    }

    /// <summary>Takes all events out at once.</summary>
    public T[] DequeueAll()
    {
        lock (_lock)
        {
            T[] items = [.. _queue];
            _queue.Clear();
            return items;
        }
    }

    public void Clear()
    {
        lock (_lock)
            _queue.Clear();
    }

    /// <summary>Handles events until there are none, those included that come meanwhile.</summary>
    /// <returns>How many there were.</returns>
    public int ProcessAll(Action<T> callback) => ProcessBatch(callback, int.MaxValue);

    public int ProcessBatch(Action<T> callback, int maxItems)
    {
        ArgumentNullException.ThrowIfNull(callback);
        int count = 0;
        while (count < maxItems && TryDequeue(out var item))
        {
            callback(item);
            count++;
        }
        return count;
    }

    /// <summary>A copy; the events stay.</summary>
    public T[] ToArray()
    {
        lock (_lock)
            return [.. _queue];
    }
}
