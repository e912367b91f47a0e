using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Tells something in the scene when a spoken answer begins and ends, such as a graph of the voice.</summary>
public sealed class CommandsAddon : StepAddon
{
    /// <summary>The script target that gets the commands.</summary>
    public string Target { get; set; } = "";

    public string Start { get; set; } = "";

    public string Stop { get; set; } = "";

    protected override void OnStart()
    {
        RecordingSequence.RecordingStarted += Begin;
        RecordingSequence.RecordingStopped += End;
    }

    protected override void OnDestroy()
    {
        RecordingSequence.RecordingStarted -= Begin;
        RecordingSequence.RecordingStopped -= End;
        End(); // The learner may have skipped the step.
    }

    private void Begin() => ScriptTarget.Find(Target)?.SetCommand(Start);

    private void End() => ScriptTarget.Find(Target, warnIfMissing: false)?.SetCommand(Stop);
}
