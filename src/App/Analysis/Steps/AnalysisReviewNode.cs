using Mirevo.Analysis.Local;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Shows the learner how they did in the answer before, judged on this device.</summary>
public sealed class AnalysisReviewNode : StepNode
{
    private const string SequenceName = "AnalysisReview";

    /// <summary>The same that the answer was measured with.</summary>
    public AnalysisUIConfig? AnalysisUIConfig { get; set; }

    /// <summary>Shows it in another way, such as "AnalysisChecklist".</summary>
    public StepTemplate? AnalysisReviewSequencePrefab { get; set; }

    public override IEnumerable<string> Problems => AnalysisUIConfig is null ? ["it has no analysisUIConfig"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        var sequence = AnalysisReviewSequencePrefab is { } template
            ? InstantiatePrefabObj<AnalysisReviewSequence>(template)
            : InstantiateSequenceFromBank<AnalysisReviewSequence>(SequenceName);
        sequence?.AnalysisUIConfig = AnalysisUIConfig!;
    }
}
