/*
 * Builds the scene objects of the feedback step: a dialog in a box, and the sequence that drives
 * it.
 */
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Feedbacks;

public sealed class FeedbackTemplate : StepTemplate
{
    private const float Wide = 560;

    public override void Build(SceneObject root) =>
        root.Add(new FeedbackSequence { DialogUI = root.Box().AddDialog<FeedbackUI>("Feedback", Wide) });
}
