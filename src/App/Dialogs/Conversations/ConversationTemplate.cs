/*
 * Lays out the parts of a conversation under one root and hands them to a ConversationSequence.
 * The sequence is added last, once its dialogs are built and assigned, so it can count on them
 * from its start.
 */
using Mirevo.Dialogs.Phone;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Dialogs.Conversations;

/// <summary>Questions along the lower edge, and the panels for advice and for the review.</summary>
public sealed class ConversationTemplate : StepTemplate
{
    /// <summary>Advice stays below the faces.</summary>
    private const float Wide = 560;

    public override void Build(SceneObject root)
    {
        var options = root.Box().AddChild<OptionsDialog>("Options").Fill();
        var banner = root.Box().AddChild<ReplayBanner>("Replay").Fill();
        var review = root.Box().AddDialog<ReviewDialog>("Review", Wide);
        var phone = root.Box().AddChild<PhoneUI>("Phone");
        phone.Panels.AddChild<PhonePopupMessages>();
        var sequence = new ConversationSequence
        {
            OptionsDialog = options,
            FeedbackUI = AddMessage(root, "Feedback"),
            PhonePopupDialog = phone,
            ReviewUI = review,
            ReplayUI = banner,
        };
        root.Add(sequence);
    }

    private static DialogUI AddMessage(SceneObject root, string name)
    {
        // Texts and answers must be added before the button is looked up: the "!" assumes that
        // AddAnswers has made it. That button then also serves as the dialog's Cross.
        var dialog = root.Box().AddDialog<DialogUI>(name, Wide);
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.Cross = dialog.GetButton(1)!.Get<Button>();
        return dialog;
    }
}
