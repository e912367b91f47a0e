using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Begins or continues the session of the unit that the learner has chosen.</summary>
public sealed class StartSessionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        Visit.Run(Start);
    }

    private static async Task Start(StepVisit visit)
    {
        await ScenarioManager.Instance!.CreateOrResumeSession();
        visit.OnExit("exit");
    }
}
