using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Phone;

/// <summary>Somebody writes or calls, and the learner answers with one of the buttons.</summary>
public sealed class PhonePopupNode : StepNode
{
    public enum PopupTypes
    {
        /// <summary>The lines of a section as messages.</summary>
        ScriptedConversation,

        /// <summary>Somebody in the room calls, and speaks the section.</summary>
        Video,
        NodeMessages,
    }

    public PopupTypes PopupType { get; set; } = PopupTypes.NodeMessages;

    /// <summary>The term above the labels of the buttons.</summary>
    public string LocalisationID { get; set; } = "";

    public Script? Script { get; set; }

    public string SectionToPlay { get; set; } = "";

    /// <summary>The learner may go on and back in a call.</summary>
    public bool ShowProgressionControls { get; set; }

    /// <summary>A place for cameras, or a script target: from there, a call is filmed.</summary>
    public string VideoCameraPositionScriptTarget { get; set; } = "";

    public List<NodeMessage> NodeMessageList { get; set; } = [];

    /// <summary>Each names the term of its label. Its port is "buttons" with its number, from 0.</summary>
    public List<string> Buttons { get; set; } = [];

    public override IEnumerable<string> Outputs => Buttons.Select(static (_, number) => PortOf(number));

    public override IEnumerable<string> Terms =>
        [.. Buttons.Select(button => $"{LocalisationID}/{button}"), .. NodeMessageList.Select(static message => $"{message.MessageiLocID}/text")];

    public override IEnumerable<string> Problems
    {
        get
        {
            if (Buttons.Count == 0)
                yield return "it has no button to go on with";
            foreach (string problem in PopupType == PopupTypes.NodeMessages ? [] : Script.FindProblems(Script, SectionToPlay))
                yield return problem;
        }
    }

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<PhonePopupSequence>("PhonePopup") is not { } sequence)
            return;
        sequence.PopupType = PopupType;
        sequence.LocalisationID = LocalisationID;
        sequence.Script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, Script);
        sequence.SectionToPlay = SectionToPlay;
        sequence.ButtonIDs = Buttons;
        sequence.NodeMessageList = NodeMessageList;
        sequence.Call.ShowProgressionControls = ShowProgressionControls;
        sequence.Call.CameraPlace = VideoCameraPositionScriptTarget;
    }

    internal static string PortOf(int number) => $"buttons {number}";
}
