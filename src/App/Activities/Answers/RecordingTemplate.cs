/*
 * Builds the scene objects for an answer step and hands them to a new RecordingSequence. The
 * sequence comes last because its required members must all exist when it is made, and the form
 * comes first because it is also the parent of the typing handler.
 */
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.UI.Typing;

namespace Mirevo.Activities.Answers;

/// <summary>A panel over the table for spoken answers, a form for typed ones.</summary>
public sealed class RecordingTemplate : StepTemplate
{
    private const float FormWidth = 720;

    public override void Build(SceneObject root)
    {
        var form = root.Box().AddDialog<DialogUI>("Typing", FormWidth);
        form.AddText("", TypeStyle.Title).Object.Name = PopupUI.Header;
        // The sequence is looked up at the click and not here, since it is added to the root only
        // further down. SkipRecording then checks AllowSkip itself.
        var skip = root.Box().AddButton(
            Localisation.GetText("steps/skip"), () => root.Get<RecordingSequence>().SkipRecording(), icon: "skip_next");
        skip.Pin(Anchor.BottomRight, Metrics.MarginX, Metrics.MarginY);
        // Hidden from the start, so that it is seen only once somebody switches it on.
        skip.Object.ActiveSelf = false;
        root.Add(new RecordingSequence
        {
            ControlPanel = root.Box().AddChild<RecordingControlPanel>(),
            SlidesRecordingUI = root.Box().AddChild<SlidesRecordingUI>(),
            ReminderPanel = root.Box().AddChild<ReminderPanelUI>(),
            FloatingCountdownUI = root.Box().AddChild<CountdownUI>(),
            SkipRecordingButton = skip,
            MagicWindowUI = AddMagicWindow(root),
            FreeformTypeInPanelManager = root.Box().AddChild<FreeformTypeInPanelManager>(),
            TypeInDialogUI = form,
            FreeformTypeInFormHandler = form.AddChild<FreeformTypeInFormHandler>(),
        });
    }

    private static DialogUI AddMagicWindow(SceneObject root)
    {
        var dialog = root.Box().AddDialog<DialogUI>("Magic window");
        dialog.AddTexts();
        dialog.AddAnswers();
        // Comes after the texts and answers have been added, as it fills them: a title, a text and
        // one answer.
        dialog.PopulateWithLocalisationIDs("magicWindow/title", "magicWindow/text", "magicWindow/skip");
        return dialog;
    }
}
