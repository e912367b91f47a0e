using Mirevo.StepGraph;

namespace Mirevo.Activities.Answers;

/// <summary>The learner sees and hears how they answered.</summary>
public sealed class PlaybackNode : StepNode
{
    public RecordingData? RecordingData { get; set; }

    public PlaybackSequence.PlaybackType PlaybackType { get; set; }

    /// <summary>False leaves the learner in the seat from which they watched.</summary>
    public bool ReturnToRecordedBodyAfterPlayback { get; set; } = true;

    public bool OverrideTakeID { get; set; }

    public string TakeID { get; set; } = "";

    /// <summary>Seconds.</summary>
    public float FadeTime { get; set; } = 0.25f;

    /// <summary>Who answers in the learner's place, for <see cref="PlaybackSequence.PlaybackType.FromOtherAvatar"/>.</summary>
    public string OtherAvatar { get; set; } = "";

    public bool DoNotChangeCamera { get; set; }

    /// <summary>Another replay follows at once.</summary>
    public bool MultiTakePlayback { get; set; }

    public override IEnumerable<string> Problems => RecordingData is null ? ["it has no recordingData"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<PlaybackSequence>("Playback") is not { } sequence)
            return;
        sequence.RecordingData = RecordingData!;
        sequence.Type = PlaybackType;
        sequence.ReturnToRecordedBodyAfterPlayback =
            ReturnToRecordedBodyAfterPlayback && PlaybackType == PlaybackSequence.PlaybackType.FromUserAvatar;
        sequence.TakeID = OverrideTakeID ? TakeID : RecordingData!.ID;
        (sequence.OtherPlaybackAvatar, sequence.DoNotChangeCamera) = (OtherAvatar, DoNotChangeCamera);
        (sequence.FadeTime, sequence.MultiTakePlayback) = (FadeTime, MultiTakePlayback);
    }
}
