using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Props;

/// <summary>Events that come some time after they were called. Several may be on their way.</summary>
public sealed class EventDelay : Component
{
    public IReadOnlyList<EventInfo> Events { get; init; } = [];

    public bool Debug { get; init; }

    /// <param name="Delay">Seconds of game time.</param>
    public sealed record EventInfo(string ID, float Delay, Action OnDelayComplete);

    /// <summary>The first one with this id.</summary>
    public void CallDelayedEvent(string id) => StartRoutine(CallCR(Events.First(one => one.ID == id)));

    private IEnumerator CallCR(EventInfo called)
    {
        yield return Wait.Seconds(called.Delay);
        called.OnDelayComplete();
        if (Debug)
            MVLogger.Info("Rooms", $"EventDelay: {called.ID} event called");
    }
}
