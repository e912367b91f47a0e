using Mirevo.Sessions;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>Does something for each value that the session's state has, as soon as it is there and whenever it is asked to check.</summary>
public sealed class SessionStateToEngineEvent : Component
{
    public IReadOnlyList<KeyValueEngineEventPair> Commands { get; init; } = [];

    public void Check()
    {
        var session = ScenarioManager.Instance?.CurrentSession;
        foreach (var pair in Commands.Where(pair => session?.GetState(pair.Key) == pair.Value))
            pair.EngineEvent();
    }

    protected override void OnCreate() => Check();
}

public sealed record KeyValueEngineEventPair(string Key, string Value, Action EngineEvent);
