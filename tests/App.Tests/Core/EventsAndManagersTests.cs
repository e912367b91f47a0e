/*
 * Checks the static EventsManager, which passes events to listeners by type, and the Singleton
 * base, which finds a component in the scene. Both are reached through static members, so each
 * test runs within its own TestApp.
 */
namespace Mirevo.App.Tests.Core;

public sealed class EventsAndManagersTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ListenersHearEventsOfExactlyTheirType()
    {
        EventsManager.Subscribe<Sat>(sat => _heard.Add(sat.Who));
        EventsManager.Broadcast(new Sat("Ann"));
        // The type argument decides who hears it: sent as EventBase, this Sat misses the Sat
        // listener.
        EventsManager.Broadcast<EventBase>(new Sat("Ben"));
        Assert.Equal(["Ann"], _heard);
    }

    [Fact]
    public void AListenerThatGoesDuringABroadcastMissesTheNextOne()
    {
        void Second(Sat sat) => _heard.Add(sat.Who);
        // This removes Second while "Ann" is under way. Second still hears that one, but not
        // "Ben".
        EventsManager.Subscribe<Sat>(_ => EventsManager.Unsubscribe<Sat>(Second));
        EventsManager.Subscribe<Sat>(Second);
        EventsManager.Broadcast(new Sat("Ann"));
        EventsManager.Broadcast(new Sat("Ben"));
        Assert.Equal(["Ann"], _heard);
    }

    [Fact]
    public void AManagerIsFoundOnceItIsInTheSceneAndAgainAfterAReload()
    {
        Assert.Null(Manager.Instance);
        var first = new SceneObject("Manager").Add<Manager>();
        // IsInstantiated does not search; it stays false until Instance has been read.
        Assert.False(Manager.IsInstantiated);
        Assert.Same(first, Manager.Instance);

        first.Object.DestroyNow();
        Assert.False(Manager.IsInstantiated);
        var second = new SceneObject("Manager").Add<Manager>();
        Assert.Same(second, Manager.Instance);
    }

    private sealed record Sat(string Who) : EventBase;

    private sealed class Manager : Singleton<Manager>;
}
