using Mirevo.StepGraph;

namespace Mirevo.Activities.Evaluations;

/// <summary>A panel in the middle of a veiled room.</summary>
public sealed class EvaluationTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var frame = root.Box().AddChild<EvaluationFrame>();
        root.Add(new EvaluationSequence { MainDialogUI = frame });
    }
}
