/*
 * Plays one phone step: messages or a call first, then the buttons, then the exit through the port
 * of the chosen one. PhonePopupNode.OnEnter fills the properties that TimelineCR reads. Chat and
 * Call are the panels that DialogUI switches between, and DialogUI also holds the buttons and the
 * learner's selection.
 */
using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Phone;

/// <summary>Shows messages or a call on the learner's phone, then the ways to go on.</summary>
public sealed class PhonePopupSequence : Sequence
{
    private const float PauseBeforeButtons = 1;

    public PhonePopupNode.PopupTypes PopupType { get; set; }

    public string LocalisationID { get; set; } = "";

    public Script? Script { get; set; }

    public string SectionToPlay { get; set; } = "";

    public IReadOnlyList<string> ButtonIDs { get; set; } = [];

    public List<NodeMessage> NodeMessageList { get; set; } = [];

    public required PhoneUI DialogUI { get; init; }

    public required PhonePopupMessages Chat { get; init; }

    public required PhonePopupVideoController Call { get; init; }

    protected override IEnumerator TimelineCR()
    {
        SpawnButtons();
        DialogUI.Show();
        DialogUI.ShowPanel(PopupType == PhonePopupNode.PopupTypes.Video ? Call : Chat);
        // Without a script, or a section of that ID, nothing plays and the buttons follow after
        // the pause.
        if (PopupType == PhonePopupNode.PopupTypes.NodeMessages)
            yield return Chat.StartConversation(MessageFlow.FromList(NodeMessageList));
        else if (Script?.GetSectionUsingID(SectionToPlay) is { } section)
            yield return PopupType == PhonePopupNode.PopupTypes.Video ? Call.StartVideo(Script, section) : ChatCR(section);
        yield return Wait.Seconds(PauseBeforeButtons);
        DialogUI.Foot.Object.ActiveSelf = true;
        ScreenReaderManager.Instance?.ReadChoices(DialogUI.Foot.Object);
        yield return null; // Until what is above has made room.
        Chat.MoveToBottom();
        yield return DialogUI.WaitForUserSelectionCR();
        int choice = DialogUI.SelectedOption;
        yield return DialogUI.HideCR();
        // The index of the button gives the port: choice 1 leaves through "buttons 1", as the node
        // lists it in Outputs.
        NodeOwner?.OnExit(PhonePopupNode.PortOf(choice));
        yield return Wait.Until(static () => false); // The step ends with this frame.
    }

    private IEnumerator ChatCR(ScriptSection section) =>
        Chat.StartConversation(MessageFlow.FromScript(section), Localisation.GetText($"{LocalisationID}/button/send", allowEmpty: true));

    private void SpawnButtons()
    {
        var style = ButtonIDs.Count == 1 ? ControlStyle.Primary : ControlStyle.Secondary;
        for (int i = 0; i < ButtonIDs.Count; i++)
        {
            // A for loop shares one i among its lambdas, and clicks come after the loop: without
            // this copy, each of three buttons would report 3.
            int number = i;
            DialogUI.Foot.AddButton(Localisation.GetText($"{LocalisationID}/{ButtonIDs[i]}"), () => DialogUI.ButtonClicked(number), style);
        }
    }
}
