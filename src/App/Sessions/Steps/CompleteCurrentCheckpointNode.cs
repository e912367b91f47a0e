using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>The learner has done all there is to do since the last checkpoint.</summary>
public sealed class CompleteCurrentCheckpointNode : StepNode
{
    /// <summary>The unit continues with the next checkpoint of its menu.</summary>
    public bool SetCurrentCheckpointToNextInOrder { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        if (ScenarioManager.Instance is { IsInExercise: false, CurrentSession: { } session } manager)
        {
            session.CompleteLastCheckpoint();
            if (manager.LaunchSettings is not { PlayAllCheckpoints: true })
                MoveOn(session, manager);
            manager.SaveCurrentSessionToLocalStorage();
        }
        OnExit("exit");
    }

    private void MoveOn(Session session, ScenarioManager manager)
    {
        if (session.PassedCheckpoints.Find(passed => passed.ID == session.LastPassedCheckpoint) is not { } last)
            return;
        if (SetCurrentCheckpointToNextInOrder)
            session.SetCurrentCheckpoint(manager.CurrentScenario?.GetNextCheckpointInOrderedList(last.ID));
        CheckpointReport.Send(session, last.ID, (int)last.ModulePercentage);
    }
}
