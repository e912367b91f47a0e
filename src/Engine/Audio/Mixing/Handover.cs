namespace Mirevo.Engine.Audio.Mixing;

/// <summary>
/// Passes the newest state from one thread to another. Neither waits: each has a copy to itself, and what was not
/// read in time is overtaken.
/// </summary>
internal sealed class Handover<T>(T first, T second, T third) where T : class
{
    private const int IsNew = 4;

    private readonly T[] _copies = [first, second, third];
    private int _written;
    private int _between = 1;
    private int _read = 2;

    /// <summary>For the writing thread, to fill anew each time.</summary>
    public T Next => _copies[_written];

    public void Publish() => _written = Interlocked.Exchange(ref _between, _written | IsNew) & ~IsNew;

    /// <summary>For the reading thread: the newest that was published.</summary>
    public T Read()
    {
        if ((Volatile.Read(ref _between) & IsNew) != 0)
            _read = Interlocked.Exchange(ref _between, _read) & ~IsNew;
        return _copies[_read];
    }
}
