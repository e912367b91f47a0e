using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Answers.Addons;

/// <summary>Leaves through "silent" if the microphone has heard nothing at all.</summary>
public sealed class SilentAnswerAddon : AnswerAddon
{
    private const string Silent = "silent";

    private double _start;
    private bool _isSilent;

    public override IEnumerable<string> Ports => [Silent];

    protected override void OnStart()
    {
        base.OnStart();
        RecordingSequence.RecordingStarted += Begin;
        RecordingSequence.RecordingStopped += Judge;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RecordingSequence.RecordingStarted -= Begin;
        RecordingSequence.RecordingStopped -= Judge;
    }

    protected override void OnAnswer()
    {
        if (_isSilent)
            Object.FindInParents<RecordingSequence>()?.NodeOwner?.OnExit(Silent);
    }

    private void Begin() => _start = World.Clock.Time;

    private void Judge() => _isSilent = MVMicrophone.Instance is { } microphone && microphone.SilenceCounter >= World.Clock.Time - _start;
}
