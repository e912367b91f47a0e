using System.Collections;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

/// <summary>Finds the answer that was spoken loudest, for steps and texts that follow.</summary>
public sealed class CompareRecordingTakesTemplate : StepTemplate
{
    public RecordingData RecordingData { get; set; } = new();

    /// <summary>Of equal ones, the first wins.</summary>
    public List<string> RecordingTakesIDs { get; set; } = [];

    public override void Build(SceneObject root) => root.Add(new CompareRecordingTakesSequence(RecordingData, RecordingTakesIDs));
}

/// <summary>Writes the id of the loudest take into the session's state. Who types has none.</summary>
public sealed class CompareRecordingTakesSequence(RecordingData recordingData, IReadOnlyList<string> recordingTakesIDs) : Sequence
{
    public const string HighestVolume = "takeIDHighestVolume";

    /// <returns>Empty if none of them was spoken.</returns>
    public static string FindLoudest(RecordingTakes takes, IEnumerable<string> ids) => ids
        .Select(takes.GetRecording)
        .Where(static take => take?.VoiceRecording is not null)
        .MaxBy(static take => take!.VoiceRecording is { VolumeTimings.Count: > 0 } voice ? voice.GetAverageVolume() : float.MinValue)?.ID ?? "";

    protected override IEnumerator TimelineCR()
    {
        if (Keys.VoiceAlternativeInput.Value)
            yield break;
        ScenarioManager.Instance?.CurrentSession?.SetState(HighestVolume, FindLoudest(recordingData.RecordingTakeData, recordingTakesIDs));
        yield return null;
    }
}
