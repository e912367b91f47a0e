using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Waiting;

/// <summary>Goes on once the learner has looked at somebody or something.</summary>
public sealed class WaitForGazeNode : StepNode
{
    private const string SEQUENCE_NAME = "WaitForGaze";

    /// <summary>Part of a gaze target's id, or the name of somebody from the cast.</summary>
    public string GazeTargetID { get; set; } = "";

    public Script? ReminderScript { get; set; }

    /// <summary>The section that reminds them.</summary>
    public string ReminderPart { get; set; } = "";

    /// <summary>Seconds.</summary>
    public float PlayReminderAfter { get; set; } = 3;

    /// <summary>Seconds, from the reminder on if there is one.</summary>
    public float ExitAfter { get; set; } = 10;

    public override IEnumerable<string> Problems => ReminderScript is null ? [] : Script.FindProblems(ReminderScript, ReminderPart);

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<WaitForGazeSequence>(SEQUENCE_NAME) is not { } sequence)
            return;
        sequence.GazeTargetID = GazeTargetID;
        sequence.ReminderScript = ReminderScript;
        sequence.ReminderPart = ReminderPart;
        sequence.ReminderTime = PlayReminderAfter;
        sequence.ExitTime = ExitAfter;
    }
}
