using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Hands items out in batches, oldest first, no more often than the interval. What cannot leave lies enciphered in the
/// preferences, and goes out first once it can. What came from there is kept under another name until somebody says that it
/// has arrived, so that it outlives the application in any case.
/// </summary>
/// <param name="groupOf">Names what an item belongs to: a batch never mixes two groups.</param>
/// <param name="isReachable">Whether there is any use in sending.</param>
public sealed class QueueBatchingHandler<T>(
    float updateTimeInSecs, int maxBatchSize, int maxQueueSize, Func<T, string?> groupOf, Func<bool> isReachable)
    where T : class
{
    private const string StoredQueue = LastingEntries.WaitingEvents;
    private const string Unconfirmed = LastingEntries.UnconfirmedEvents;
    private const float FirstDelay = 30;
    private const float LongestDelay = 3600;

    private readonly LinkedList<T> _items = new();
    private readonly List<Postponed> _postponed = [];
    private readonly Dictionary<T, float> _delays = new(ReferenceEqualityComparer.Instance);

    /// <summary>Taken from the store, and not known to have arrived.</summary>
    private readonly List<T> _taken = [];
    private bool _knowsEarlierRun;
    private float _lastPostTime;

    /// <param name="Due">The owner's clock in seconds.</param>
    private sealed record Postponed(IReadOnlyList<T> Batch, float Due);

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

    /// <summary>Lets a batch wait without holding up the others: longer each time.</summary>
    public void Postpone(IReadOnlyList<T> batch, float time)
    {
        float delay = Math.Min(_delays.GetValueOrDefault(batch[0], FirstDelay / 2) * 2, LongestDelay);
        foreach (var item in batch)
            _delays[item] = delay;
        _postponed.Add(new Postponed(batch, time + delay));
    }

    /// <summary>A batch has arrived, or will never be accepted.</summary>
    public void Finish(IReadOnlyList<T> batch)
    {
        foreach (var item in batch)
            _delays.Remove(item);
        if (_taken.RemoveAll(item => batch.Contains(item, ReferenceEqualityComparer.Instance)) > 0)
            Save(StoredText());
    }

    /// <param name="time">The owner's clock in seconds.</param>
    public void ProcessQueue(Action<IReadOnlyList<T>> send, float time)
    {
        if (time < _lastPostTime + updateTimeInSecs)
            return;
        _lastPostTime = time;
        TakeStored();
        if (_items.Count == 0)
            TakePostponed(time);
        if (_items.Count == 0)
            return;
        if (isReachable())
            send(TakeBatch());
        else
            Store();
    }

    /// <summary>Whatever waits is also in the preferences from now on, in case that the application is killed.</summary>
    public void Secure()
    {
        var unsaved = _items.Concat(_postponed.SelectMany(static one => one.Batch))
            .Except(_taken, ReferenceEqualityComparer.Instance).Cast<T>().ToList();
        if (unsaved.Count == 0)
            return;
        _taken.AddRange(unsaved);
        Save(StoredText());
    }

    /// <summary>Moves everything that waits to the preferences.</summary>
    public void Store()
    {
        TakeStored();
        TakePostponed(float.PositiveInfinity);
        if (_items.Count == 0)
            return;
        _taken.RemoveAll(item => _items.Contains(item, ReferenceEqualityComparer.Instance));
        Save(JsonConvert.SerializeObject(_items));
        _items.Clear();
    }

    private static string StoredText() => SecurePlayerPrefs.GetString(StoredQueue);

    private void TakePostponed(float time)
    {
        foreach (var one in _postponed.FindAll(one => one.Due <= time))
        {
            _postponed.Remove(one);
            PutInFront(one.Batch);
        }
    }

    private void TakeStored()
    {
        var found = new List<T>();
        if (!_knowsEarlierRun)
            found.AddRange(Read(Unconfirmed));
        _knowsEarlierRun = true;
        found.AddRange(Read(StoredQueue));
        if (found.Count == 0)
            return;
        PutInFront(found);
        _taken.AddRange(found);
        Save("");
    }

    private static List<T> Read(string name)
    {
        string stored = SecurePlayerPrefs.GetString(name);
        if (stored.Length == 0)
            return [];
        try
        {
            return JsonConvert.DeserializeObject<List<T>>(stored) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("Reporting", "The stored events cannot be read and are kept aside", error);
            SecurePlayerPrefs.SetString($"{StoredQueue}_DAMAGED", stored);
            SecurePlayerPrefs.SetString(name, "");
            return [];
        }
    }

    /// <summary>Both lists change in one write: whatever ends the application, each item is in one of them.</summary>
    private void Save(string queue)
    {
        SecurePlayerPrefs.SetString(StoredQueue, queue);
        SecurePlayerPrefs.SetString(Unconfirmed, _taken.Count == 0 ? "" : JsonConvert.SerializeObject(_taken));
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
