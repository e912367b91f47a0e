/*
 * Builds the objects of the observation step under one root. A single box holds the panels, and
 * the sequence gets each of them through its required properties, so it can use them without
 * looking them up. The controller for questions between lines is made first, because the sequence
 * needs it when it is created.
 */
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Activities.Observing;

/// <summary>Buttons below the scene, notices in its corner, and the panels that follow it.</summary>
public sealed class ObservationTemplate : StepTemplate
{
    /// <summary>
    /// Wider than the messages, 864 against 560, as the results can stand in two columns.
    /// </summary>
    private const float ResultsWidth = 864;

    /// <summary>Explanations stay below the faces.</summary>
    private const float Wide = 560;

    public override void Build(SceneObject root)
    {
        var box = root.Box();
        // None of its answers is emphasised as the last one is in the other messages.
        var question = AddMessage(box, "TimeBasedAlternative", emphasisesLast: false);
        var alternative = root.Add(new TimeBasedAlternativeController { TimeBasedAlternativeUI = question });
        root.Add(new ObservationSequence
        {
            CountdownUI = box.AddChild<CountdownUI>(),
            FlagsUI = box.AddChild<FlagsPopup>(),
            NotificationUI = box.AddChild<AnnotationUI>(),
            BriefDialog = AddMessage(box, "Brief"),
            InstructionsVRUI = AddMessage(box, "Instructions"),
            ReviewUI = box.AddDialog<ResultsDialog>("Results", ResultsWidth),
            ReplayUI = box.AddChild<ReplaySign>(),
            ExplanationUI = AddMessage(box, "Explanation"),
            TimeBasedAlternative = alternative,
        });
    }

    /// <summary>
    /// Makes the kind of panel shared by the question, the brief, the instructions and the
    /// explanation: texts, then answers.
    /// </summary>
    private static DialogUI AddMessage(Box parent, string name, bool emphasisesLast = true)
    {
        var dialog = parent.AddDialog<DialogUI>(name, Wide);
        dialog.AddTexts();
        dialog.AddAnswers().EmphasisesLast = emphasisesLast;
        return dialog;
    }
}
