namespace Mirevo.Voice;

/// <summary>Keeps arrays of one length for reuse by any thread, the newest first, so that each piece of sound needs no new one.</summary>
public sealed class ArrayPool<T>(int arraySize, int maxPoolSize)
{
    private readonly Lock _lock = new();
    private readonly Stack<T[]> _pool = new();

    public int PooledCount
    {
        get
        {
            lock (_lock)
                return _pool.Count;
        }
    }

    /// <summary>An array with what it was returned with; a new one is empty.</summary>
    public T[] Rent()
    {
        lock (_lock)
        {
            if (_pool.TryPop(out var array))
                return array;
        }
        return new T[arraySize];
    }

    /// <summary>Arrays of another length are not taken, and none once the pool is full.</summary>
    public void Return(T[]? array, bool clearArray = false)
    {
        if (array?.Length != arraySize)
            return;
        if (clearArray)
            Array.Clear(array);
        lock (_lock)
        {
            if (_pool.Count < maxPoolSize)
                _pool.Push(array);
        }
    }

    public void Clear()
    {
        lock (_lock)
            _pool.Clear();
    }
}
