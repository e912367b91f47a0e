using System.Collections.Concurrent;

namespace Mirevo.Voice;

/// <summary>Keeps arrays of one length for reuse by any thread, the newest first, so that each piece of sound needs no new one.</summary>
/// <param name="maxPoolSize">How many are kept; threads that return some at the same moment may add one more each.</param>
public sealed class ArrayPool<T>(int arraySize, int maxPoolSize)
{
    private readonly ConcurrentStack<T[]> _pool = new();

    public int PooledCount => _pool.Count;

    /// <summary>An array with what it was returned with; a new one is empty.</summary>
    public T[] Rent() => _pool.TryPop(out var array) ? array : new T[arraySize];

    /// <summary>Arrays of another length are not taken, and none once the pool is full.</summary>
    public void Return(T[]? array, bool clearArray = false)
    {
        if (array?.Length != arraySize || PooledCount >= maxPoolSize)
            return;
        if (clearArray)
            Array.Clear(array);
        _pool.Push(array);
    }

    public void Clear() => _pool.Clear();
}
