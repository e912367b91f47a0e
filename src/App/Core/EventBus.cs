/*
 * Keeps one combined delegate for each event type, which Broadcast calls directly, so listeners
 * have run when it returns.
 */
namespace Mirevo.Core;

/// <summary>The listeners of each event type, in the order in which they came.</summary>
public sealed class EventBus
{
    private readonly Dictionary<Type, Delegate> _listeners = [];

    public void Subscribe<T>(Action<T> listener) =>
        _listeners[typeof(T)] = Delegate.Combine(_listeners.GetValueOrDefault(typeof(T)), listener);

    public void Unsubscribe<T>(Action<T> listener)
    {
        // Removing the last listener gives null, and the type's entry goes with it; an unknown
        // listener changes nothing.
        if (Delegate.Remove(_listeners.GetValueOrDefault(typeof(T)), listener) is { } others)
            _listeners[typeof(T)] = others;
        else
            _listeners.Remove(typeof(T));
    }

    public void Broadcast<T>(T eventInstance) =>
        (_listeners.GetValueOrDefault(typeof(T)) as Action<T>)?.Invoke(eventInstance);

    public void Clear() => _listeners.Clear();
}
