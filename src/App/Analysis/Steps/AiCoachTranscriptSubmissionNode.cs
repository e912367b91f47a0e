using Mirevo.Analysis.Reports;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Adds what the learner said to their coach to what was handed in. Nobody waits for that.</summary>
public sealed class AiCoachTranscriptSubmissionNode : StepNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (SubmissionNode.FindSubmissionId() is { Length: > 0 } id)
            ReportManager.Instance!.PutSubmissionAiCoachTranscript(id).Forget("Handing in a talk with a coach");
        OnExit("exit");
    }
}
