using System.Collections;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>
/// Somebody cuts in as soon as the learner's time is over, or when they have sent what they typed. The step waits until that
/// was said. Nobody cuts in on somebody who has hardly said anything, if they are asked again (<see cref="SilentAnswerAddon"/>).
/// </summary>
public sealed class CutIn : StepAddon
{
    /// <summary>Seconds until it is clear whether there was an answer.</summary>
    private const float Verdict = 0.5f;

    private Routine? _speech;

    public Script? Script { get; set; }

    public string Section { get; set; } = "";

    public override IEnumerable<string> Problems => Script.FindProblems(Script, Section);

    public bool IsSpeaking => _speech is { IsDone: false };

    protected override void OnStart() => Object.FindInParents<RecordingSequence>()?.OnRecordingFinished += Speak;

    protected override void OnEnable() => RecordingSequence.RecordingStopped += Speak;

    protected override void OnDisable() => RecordingSequence.RecordingStopped -= Speak;

    private void Speak()
    {
        var spoken = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, Script)?.GetSectionUsingID(Section);
        if (_speech is not null || spoken is null || AnimationManager.Instance is not { } manager)
            return;
        _speech = StartRoutine(SpeakCR(manager.PlaySection(spoken)));
    }

    private IEnumerator SpeakCR(IEnumerator speech)
    {
        yield return Wait.Seconds(Verdict);
        var recording = Object.FindInParents<RecordingSequence>();
        if (recording?.Object.FindInChildren<SilentAnswerAddon>() is { WayOut: not null })
            yield break;
        recording?.ControlPanel.Dialog.Hide(); // The captions need its place.
        yield return speech;
    }
}
