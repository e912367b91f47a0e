using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Hands items out in batches, oldest first, no more often than the interval. What cannot leave lies enciphered in the
/// preferences, and goes out first once it can.
/// </summary>
/// <param name="groupOf">Names what an item belongs to: a batch never mixes two groups.</param>
/// <param name="isReachable">Whether there is any use in sending.</param>
public sealed class QueueBatchingHandler<T>(
    float updateTimeInSecs, int maxBatchSize, int maxQueueSize, Func<T, string?> groupOf, Func<bool> isReachable)
{
    private const string StoredQueue = "EVENTS_QUEUE";

    private readonly LinkedList<T> _items = new();
    private float _lastPostTime;

    /// <returns>False if the queue is full and the item lost.</returns>
    public bool Push(T item)
    {
        if (_items.Count >= maxQueueSize)
        {
            Log.Warning("Reporting", "Queue overran - throwing away data!!");
            return false;
        }
        _items.AddLast(item);
        return true;
    }

    /// <summary>Puts a batch that could not be sent back in front, also of what was stored since it left.</summary>
    public void Return(IReadOnlyList<T> batch)
    {
        TakeStored();
        PutInFront(batch);
    }

    /// <param name="time">The owner's clock in seconds.</param>
    public void ProcessQueue(Action<IReadOnlyList<T>> send, float time)
    {
        if (time < _lastPostTime + updateTimeInSecs)
            return;
        _lastPostTime = time;
        TakeStored();
        if (_items.Count == 0)
            return;
        if (isReachable())
            send(TakeBatch());
        else
            Store();
    }

    /// <summary>Moves everything that waits to the preferences.</summary>
    public void Store()
    {
        TakeStored();
        if (_items.Count == 0)
            return;
        SecurePlayerPrefs.SetString(StoredQueue, JsonConvert.SerializeObject(_items));
        SecurePlayerPrefs.Save();
        _items.Clear();
    }

    private void TakeStored()
    {
        string stored = SecurePlayerPrefs.GetString(StoredQueue);
        if (stored.Length == 0)
            return;
        try
        {
            PutInFront(JsonConvert.DeserializeObject<List<T>>(stored) ?? []);
        }
        catch (JsonException error)
        {
            Log.Error("Reporting", "The stored events cannot be read and are kept aside", error);
            SecurePlayerPrefs.SetString($"{StoredQueue}_DAMAGED", stored);
        }
        SecurePlayerPrefs.SetString(StoredQueue, "");
        SecurePlayerPrefs.Save();
    }

    private void PutInFront(IReadOnlyList<T> items)
    {
        for (int i = items.Count - 1; i >= 0; i--)
            _items.AddFirst(items[i]);
    }

    private List<T> TakeBatch()
    {
        var batch = new List<T>();
        while (batch.Count < maxBatchSize && _items.First is { } first
            && (batch.Count == 0 || groupOf(first.Value) == groupOf(batch[0])))
        {
            batch.Add(first.Value);
            _items.RemoveFirst();
        }
        return batch;
    }
}
