using Mirevo.Analysis.Reports;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Lets the teacher see what was handed in. Nobody waits for that.</summary>
public sealed class SubmissionNode : StepNode
{
    public bool Submit { get; set; } = true;

    /// <summary>Also what the learner said to their coach.</summary>
    public bool SubmitAiCoach { get; set; }

    /// <summary>Keys of the state that are sent along.</summary>
    public List<string> MetaOverrides { get; set; } = [];

    /// <summary>That of this session, or else of the last report; null if nothing was handed in.</summary>
    internal static string? FindSubmissionId() =>
        RoleplayConversationTracker.Current.GetSubmissionId() is { Length: > 0 } id ? id : ReportManager.Instance?.CurrentReport?.Id;

    public override void OnEnter()
    {
        base.OnEnter();
        if (FindSubmissionId() is { Length: > 0 } id)
        {
            ReportManager.Instance!.PutSubmissionMeta(id, Submit, SubmitAiCoach, Overrides.Collect(MetaOverrides))
                .Forget("Handing in an answer");
        }
        OnExit("exit");
    }
}
