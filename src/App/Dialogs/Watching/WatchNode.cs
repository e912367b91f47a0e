using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Watching;

/// <summary>A scene that the learner watches.</summary>
public sealed class WatchNode : StepNode
{
    public Script? Script { get; set; }

    /// <summary>May hold placeholders of the session's state.</summary>
    public string Section { get; set; } = "";

    /// <summary>The view is that of the script, or shows everybody.</summary>
    public bool ResetCameraOnEntry { get; set; } = true;

    public bool ResetCameraAfter { get; set; }

    /// <summary>The next step begins with the last line.</summary>
    public bool LeaveEarly { get; set; }

    /// <summary>The learner may go on and back from line to line.</summary>
    public bool ShowProgressControls { get; set; } = true;

    public bool ShowSkipButton { get; set; }

    public bool StopAnimationOnExit { get; set; } = true;

    /// <summary>Learners whose language the script does not have read the lines: terms below "multilingual_alternatives".</summary>
    public bool ShowMultilingualAlternatives { get; set; }

    /// <summary>Lets the learner change between recordings of the same lines: the first three sections.</summary>
    public ScriptSectionWordTimings? WordTimings { get; set; }

    /// <summary>The term above those for such recordings.</summary>
    public string LocalisationTabID { get; set; } = "";

    public override IEnumerable<string> Problems => Script.FindProblems(Script, Section);

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<WatchSequence>("Watch") is not { } sequence)
            return;
        sequence.Script = Script;
        sequence.Section = StateManagement.GetStateString(Section);
        sequence.ResetCameraOnEntry = ResetCameraOnEntry;
        sequence.ResetCameraOnExit = ResetCameraAfter;
        sequence.ShowProgressControls = ShowProgressControls;
        sequence.LeaveEarly = LeaveEarly;
        sequence.StopAnimationOnExit = StopAnimationOnExit;
        sequence.ShowSkipButton = ShowSkipButton;
        sequence.ShowMultilingualAlternatives = ShowMultilingualAlternatives;
        sequence.ScriptSectionWordTimings = WordTimings;
        sequence.LocalisationTabID = LocalisationTabID;
    }
}
