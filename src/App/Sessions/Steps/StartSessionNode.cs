using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>Begins or continues the session of the unit that the learner has chosen.</summary>
public sealed class StartSessionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        Start(Visit).Forget(Name);
    }

    private async Task Start(StepVisit visit)
    {
        try
        {
            await ScenarioManager.Instance!.CreateOrResumeSession();
        }
        catch (InvalidOperationException error)
        {
            Halt($"failed to create a session: {error.Message}");
            return;
        }
        visit.OnExit("exit");
    }
}
