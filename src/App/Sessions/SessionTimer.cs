using Mirevo.StepGraph;

namespace Mirevo.Sessions;

/// <summary>Counts how long a unit is played; open panels hold it.</summary>
public sealed class SessionTimer : Component
{
    protected override void Update()
    {
        if (ScenarioManager.Instance is { CurrentSession: { Started: true } session }
            && StepSequencer.Instance is { InsideContent: true }
            && !AppSettings.SoftPaused)
        {
            session.SecondsPlayed += World.Clock.Delta;
        }
    }
}
