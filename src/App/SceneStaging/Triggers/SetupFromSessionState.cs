using Mirevo.Sessions;
namespace Mirevo.SceneStaging.Triggers;

/// <summary>Hands a value of the session's state to somebody when the scene begins.</summary>
public sealed class SetupFromSessionState : Component
{
    public required string StateKey { get; init; }

    /// <summary>Gets null where the session has no such value, and is not called without a session.</summary>
    public required Action<string?> StateTarget { get; init; }

    protected override void OnStart()
    {
        if (ScenarioManager.Instance?.CurrentSession is { } session)
            StateTarget(session.GetState(StateKey));
    }
}
