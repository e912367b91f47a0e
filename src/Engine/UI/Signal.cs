namespace Mirevo.Engine.UI;

/// <summary>Something that happens. Its handlers are called in the order in which they were added.</summary>
public sealed class Signal
{
    // Replaced and never changed, so that a handler can add and remove others, or destroy its own widget.
    private Action[] _handlers = [];

    public void Add(Action handler) => _handlers = [.. _handlers, handler];

    public void Remove(Action handler) => _handlers = [.. _handlers.Where(known => known != handler)];

    public void Clear() => _handlers = [];

    public void Raise()
    {
        foreach (var handler in _handlers)
            handler();
    }
}

/// <summary>Something that happens to a value.</summary>
public sealed class Signal<T>
{
    private Action<T>[] _handlers = [];

    public void Add(Action<T> handler) => _handlers = [.. _handlers, handler];

    public void Remove(Action<T> handler) => _handlers = [.. _handlers.Where(known => known != handler)];

    public void Clear() => _handlers = [];

    public void Raise(T value)
    {
        foreach (var handler in _handlers)
            handler(value);
    }
}
