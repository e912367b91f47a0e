using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>What <see cref="EventsManager"/> can carry.</summary>
public abstract record EventBase;

/// <summary>Notifications by their type, for senders and listeners that do not know each other.</summary>
public static class EventsManager
{
    private static EventBus Bus => World.Current.Services.Get<EventBus>();

    public static void Subscribe<T>(Action<T> listener) where T : EventBase => Bus.Subscribe(listener);

    public static void Unsubscribe<T>(Action<T> listener) where T : EventBase => Bus.Unsubscribe(listener);

    /// <summary>Calls those who listen to exactly the type <typeparamref name="T"/>, before it returns.</summary>
    public static void Broadcast<T>(T eventInstance) where T : EventBase => Bus.Broadcast(eventInstance);

    public static void UnsubscribeAll() => Bus.Clear();
}
