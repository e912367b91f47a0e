using System.Collections;
using Mirevo.Controls;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Placement;

namespace Mirevo.StartUp;

/// <summary>Shows learners with a headset how to press buttons with the controllers in their hands.</summary>
public sealed class ControllerTutorialSequence : Sequence
{
    private static readonly ControllerType[] _known = [ControllerType.Pico_Neo3, ControllerType.Pico_4];

    public override bool ShouldSkip() => !AppSettings.Features.VR;

    /// <summary>Shows the dialog below a step's object and waits until the learner has pressed its button.</summary>
    public static IEnumerator ShowCR(Component parent)
    {
        var dialog = parent.AddDialog<DialogUI>("Controllers");
        dialog.Object.Add(new VRSpecificUIPanel { VRUIList = [.. _known.Select(type => (type, AddPicture(dialog, type)))] });
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs("dialog/controllers/header", "dialog/controllers/text", "CONTINUE");
        return dialog.RunCR();
    }

    protected override IEnumerator TimelineCR() => ShowCR(this);

    private static SceneObject AddPicture(DialogUI dialog, ControllerType type)
    {
        var picture = new SceneObject($"{type}", dialog.Object);
        picture.Add(new ControllerPicture(type));
        return picture;
    }
}
