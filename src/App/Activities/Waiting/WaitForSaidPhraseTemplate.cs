/*
 * Builds the dialog with its texts and answers first, then hands it to the sequence, which cannot
 * be made without one.
 */
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Waiting;

public sealed class WaitForSaidPhraseTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var dialog = root.Box().AddDialog<DialogUI>("Phrase");
        dialog.RoomView = RoomView.Open;
        dialog.AddTexts();
        dialog.AddAnswers();
        root.Add(new WaitForSaidPhraseSequence { DialogUI = dialog });
    }
}
