namespace Mirevo.Engine;

/// <summary>
/// What a thread hands on to the background work that it starts. Pooled connections and timers keep for ever what was
/// handed to them, so they only get a box, which is emptied once the value is set to null.
/// </summary>
public sealed class FlowingValue<T> where T : class
{
    private readonly AsyncLocal<Box?> _box = new();

    public T? Value
    {
        get => _box.Value?.Content;
        set
        {
            if (value is null && _box.Value is { } box)
                box.Content = null;
            else
                _box.Value = new Box { Content = value };
        }
    }

    /// <summary>There was a value, and whoever set it has ended.</summary>
    public bool IsOver => _box.Value is { Content: null };

    private sealed class Box
    {
        public T? Content { get; set; }
    }
}
