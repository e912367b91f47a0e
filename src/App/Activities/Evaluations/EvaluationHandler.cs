using Mirevo.Activities.Evaluations.Panels;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Evaluations;

/// <summary>Shows one panel of a quiz or a questionnaire until the learner has answered.</summary>
public sealed class EvaluationHandler : ActivityHandler<EvaluationData>
{
    public override async Task Run()
    {
        await base.Run();
        var panel = Object.Get<EvaluationDialog>();
        panel.OnHide = () => State = ActivityState.Done;
        panel.SetData(Data);
        panel.Show();
    }
}
