using Mirevo.Analysis.Panels;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Analysis.Steps;

/// <summary>The results of an answer that was judged on this device, as cards.</summary>
public sealed class AnalysisReviewTemplate : StepTemplate
{
    public override void Build(SceneObject root) => root.Add(new AnalysisReviewSequence
    {
        GenericAdvancedAnalysisUI = new SceneObject("Analysis", root).Add<GenericAdvancedAnalysisUI>().Fill(),
    });
}

/// <summary>The same as a plain list of buttons, for a few sides of an answer.</summary>
public sealed class DetailedAnalysisTemplate : StepTemplate
{
    public override void Build(SceneObject root) =>
        root.Add(new AnalysisReviewSequence { DetailedAnalysisUI = root.Box().AddDialog<DetailedAnalysisUI>("Analysis", DetailedAnalysisUI.Width) });
}

/// <summary>The same as a list of what the answer had and what it lacked.</summary>
public sealed class AnalysisChecklistTemplate : StepTemplate
{
    private const float Width = 480;

    public override void Build(SceneObject root) =>
        root.Add(new AnalysisReviewSequence { PassFailAnalysisUI = root.Box().AddDialog<AnalysisUI>("Checklist", Width) });
}
