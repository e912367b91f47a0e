using Mirevo.Dialogs.Recording;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Replay;

/// <summary>
/// Lets the learner watch the conversation that was recorded last. "repeatOut" is for who wants to see it once more: it
/// usually leads back to "repeat", which asks nothing before.
/// </summary>
public sealed class DialogPlaybackNode : StepNode
{
    private const string Repeat = "repeat";

    public DialogPlaybackSequence.PlaybackMode PlaybackMode { get; set; }

    public bool CustomLocalisation { get; set; }

    /// <summary>Where the questions before and after have their texts: "start/text", "start/button1" and so on.</summary>
    public string CustomLocalisationBaseID { get; set; } = "";

    public override IEnumerable<string> Inputs => [.. base.Inputs, Repeat];

    public override IEnumerable<string> Outputs => [.. base.Outputs, DialogPlaybackSequence.RepeatOut];

    public override void OnEnter()
    {
        base.OnEnter();
        string session = DialogRecordingManager.Instance?.CurrentSessionID ?? "";
        if (session.Length == 0)
        {
            OnExit("exit");
            return;
        }
        if (InstantiateSequenceFromBank<DialogPlaybackSequence>("DialogPlayback") is not { } replay)
            return;
        (replay.SessionId, replay.Mode, replay.IsReplay) = (session, PlaybackMode, InputPortName == Repeat);
        if (CustomLocalisation && !string.IsNullOrWhiteSpace(CustomLocalisationBaseID))
            replay.LocalisationBase = CustomLocalisationBaseID;
    }
}
