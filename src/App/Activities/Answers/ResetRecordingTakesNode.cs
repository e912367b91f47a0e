/*
 * Clears all takes of a RecordingData, or those with given ids, as soon as the step is entered,
 * and leaves through "exit" in the same call.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

public enum ResetOption
{
    ALL,
    ONE,
    MULTIPLE,
}

/// <summary>Forgets what the learner has recorded.</summary>
public sealed class ResetRecordingTakesNode : StepNode
{
    public RecordingData? RecordingData { get; set; }

    public ResetOption ResetOption { get; set; }

    public string TakeIDToDelete { get; set; } = "";

    public List<string> TakeIDsToDelete { get; set; } = [];

    public override IEnumerable<string> Problems => RecordingData is null ? ["it has no recordingData"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        // Relies on Problems having reported a missing RecordingData beforehand; null would throw
        // here.
        var takes = RecordingData!.RecordingTakeData;
        if (ResetOption == ResetOption.ALL)
            takes.ClearRecordings();
        else
        {
            // Each option but ALL and ONE uses the list. An id without a take is passed over.
            foreach (string id in ResetOption == ResetOption.ONE ? [TakeIDToDelete] : TakeIDsToDelete)
                takes.ClearRecording(id);
        }
        OnExit("exit");
    }
}
