/*
 * Plays one section of a script alongside a recording. The static events of RecordingSequence
 * start and stop the routine, and OnDestroy stops it too. Script, language and section are looked
 * up only when the recording starts; if no section is found, nothing plays.
 */
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Lets people do things while the learner speaks: a section of a script, whose lines are silences such as "PAUSE60".</summary>
public sealed class SceneAddon : StepAddon
{
    private Routine? _scene;

    public Script? Script { get; set; }

    public string Section { get; set; } = "";

    public override IEnumerable<string> Problems => Script.FindProblems(Script, Section);

    protected override void OnStart()
    {
        RecordingSequence.RecordingStarted += Begin;
        RecordingSequence.RecordingStopped += End;
    }

    protected override void OnDestroy()
    {
        // The events are static, so they would go on calling an add-on that is gone.
        RecordingSequence.RecordingStarted -= Begin;
        RecordingSequence.RecordingStopped -= End;
        End();
    }

    private void Begin()
    {
        if (Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, Script)?.GetSectionUsingID(Section) is { } section)
            _scene = StartRoutine(AnimationManager.Instance!.PlaySection(section));
    }

    private void End() => _scene?.Stop();
}
