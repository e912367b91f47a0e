using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>The unit is done: its session is completed, kept and left. An exercise within it only ends.</summary>
public sealed class StopSessionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (ScenarioManager.Instance is { IsInExercise: false, CurrentSession: { } session } manager)
        {
            ReportingManager.Handler.CompleteSession(session.ID ?? "", null);
            manager.LeaveCurrentSession(sessionCompleted: true);
        }
        OnExit("exit");
    }
}
