using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

/// <summary>An add-on of a recording: somebody cuts in when the time is over, and is heard to the end.</summary>
public sealed class CutInTemplate : StepTemplate
{
    public Script? Script { get; set; }

    public string Section { get; set; } = "";

    public override void Build(SceneObject root) => root.Add(new CutIn(Script, Section));
}

/// <summary>Speaks as soon as the learner is no longer recorded, or has sent what they typed.</summary>
public sealed class CutIn(Script? script, string section) : Component
{
    private Routine? _speech;

    public bool IsSpeaking => _speech is { IsDone: false };

    protected override void OnStart() => Object.FindInParents<RecordingSequence>()?.OnRecordingFinished += Speak;

    protected override void OnEnable() => RecordingSequence.RecordingStopped += Speak;

    protected override void OnDisable() => RecordingSequence.RecordingStopped -= Speak;

    private void Speak()
    {
        var spoken = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, script)?.GetSectionUsingID(section);
        if (_speech is null && spoken is not null && AnimationManager.Instance is { } manager)
            _speech = StartRoutine(manager.PlaySection(spoken));
    }
}
