/*
 * Replays a recorded answer with its sound, motion and slides, on the avatar that gave it or on
 * another. TimelineCR sorts out typed answers and a failed microphone, then hands over to
 * PlaybackCR or PlayerBackFromDifferentAvatarCR, which both store a way back in _comeBack and wait
 * in ReplayCR. Buttons, shortcuts and skips only set flags, which the loop in ReplayCR reads once
 * a frame. Type, RecordingData and TakeID have to be set before the timeline runs. PostTimelineCR
 * and OnDestroy both call Settle, so that a replay that was cut off is undone too.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Slides;
using Mirevo.SceneStaging.Swap;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Answers;

/// <summary>
/// Lets the learner see themselves answer, out of the eyes of whom they talked to; or somebody else gives their answer.
/// </summary>
public sealed partial class PlaybackSequence : Sequence
{
    private MirevoVfxHandler _effect = null!;
    /// <summary>
    /// Outlives the start of ReplayCR, unlike _forward, which is reset there: a skip on the way to
    /// the seat still counts.
    /// </summary>
    private bool _interrupt;
    /// <summary>
    /// True only within PlaybackCR, from the loading of the slides to the end of the way back. With
    /// another avatar it stays false, and HandleUserSkip refuses.
    /// </summary>
    private bool _isInterruptible;
    private bool _forward;
    private bool _rewind;

    public enum PlaybackType
    {
        FromUserAvatar,
        FromOtherAvatar,
    }

    public required Button SkipButton { get; init; }

    public required DialogUI NoVoiceRecordedPopup { get; init; }

    public PlaybackType Type { get; set; }

    public RecordingData RecordingData { get; set; } = new();

    public string TakeID { get; set; } = "";

    public bool ReturnToRecordedBodyAfterPlayback { get; set; } = true;

    public string OtherPlaybackAvatar { get; set; } = "";

    public bool DoNotChangeCamera { get; set; }

    /// <summary>Seconds.</summary>
    public float FadeTime { get; set; } = 0.25f;

    public bool MultiTakePlayback { get; set; }

    /// <summary>Without a headset, whoever can turn their device looks around with it.</summary>
    public bool MagicWindowMode { get; init; }

    private static AvatarManager? People => AvatarManager.Instance;

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>
    /// Null with a headset, so whatever goes through it is left out there.
    /// </summary>
    private static CameraController? View => AppSettings.Features.VR ? null : Rig?.CameraController;

    /// <summary>Ends the replay; the way back is as usual.</summary>
    public void Skip() => _forward = true;

    protected override void OnCreate() => _effect = new MirevoVfxHandler(Object.Find<MirevoVfxController>());

    protected override void OnDestroy() => Settle();

    protected override bool HandleUserSkip()
    {
        _interrupt |= _isInterruptible;
        return _isInterruptible;
    }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        var take = RecordingData.RecordingTakeData.GetRecording(TakeID);
        // The take itself decides: a spoken one is replayed even if the learner types by now. The
        // setting counts only if there is no take.
        if (take?.IsTyped ?? Keys.VoiceAlternativeInput.Value)
        {
            if (SystemUIManager.Instance is not null)
                yield return MirevoSequence.ExplainCR();
            yield break;
        }
        // Both have to be true: an answer with sound is still played if the microphone fails
        // later. Option 0 of the popup ends the step; any other plays the silent take.
        if (MVMicrophone.Instance is { MicrophoneAccessError: true } && AudioUtility.GetPeak(take?.AudioRecording) == 0)
        {
            yield return NoVoiceRecordedPopup.RunCR();
            if (NoVoiceRecordedPopup.SelectedOption == 0)
                yield break;
        }
        yield return Type == PlaybackType.FromUserAvatar ? PlaybackCR(take) : PlayerBackFromDifferentAvatarCR(take);
    }

    protected override IEnumerator PostTimelineCR()
    {
        Settle();
        // The camera is left alone only if DoNotChangeCamera is set and the recording also has a
        // view of its own for afterwards.
        if (!DoNotChangeCamera || RecordingData.PostPlaybackCameraInstruction?.IsAssigned() != true)
            CameraDirector.Instance?.ResetCameraInPlace();
        return base.PostTimelineCR();
    }

    /// <summary>Plays the answer on somebody until it is over, or the learner has seen enough.</summary>
    private IEnumerator ReplayCR(Avatar speaker, RecordingTake take, Transform? lookAt)
    {
        using var presses = UIInput.LiftLocks();
        ShortcutController.OnShortcutRequest += DealWithShortcutRequest;
        (_forward, _rewind) = (false, false);
        SkipButton.Object.ActiveSelf = true;
        var slides = take.SlideTimings is null ? null : PlayerSlidesRecorder.Instance;
        try
        {
            Begin();
            // A soft pause keeps the loop alive, even if nothing plays meanwhile. Otherwise the
            // longer of motion and sound decides: if the motion ends after 9 seconds and the sound
            // after 10, the replay takes 10.
            while (!_forward && !_interrupt
                && (AppSettings.SoftPaused || speaker.AvatarRecorder is { IsPlaying: true } || speaker.VoiceSource is { IsPlaying: true }))
            {
                yield return null;
                // Comes before the loop asks again what is playing, so that a rewind at the very
                // end still starts over.
                if (_rewind)
                    Begin();
            }
        }
        finally
        {
            ShortcutController.OnShortcutRequest -= DealWithShortcutRequest;
            speaker.AvatarRecorder?.StopPlayback();
            speaker.Say(null);
            slides?.StopPlayback();
        }
        SkipButton.Object.ActiveSelf = false;

        void Begin()
        {
            // Cleared first, or the loop would begin anew in each frame. Sound, motion and slides
            // start together to stay in step.
            _rewind = false;
            speaker.Say(take.AudioRecording);
            speaker.LookAt(lookAt);
            speaker.AvatarRecorder?.StartPlayback();
            // There is a recorder in slides only if the take has timings.
            slides?.StartPlayback(take.SlideTimings!);
        }
    }

    /// <summary>
    /// Each request sets both flags, so the last one before the next frame counts.
    /// </summary>
    private void DealWithShortcutRequest(ControlEvent request) =>
        (_rewind, _forward) = (request == ControlEvent.Rewind, request == ControlEvent.FastForward);

    private IEnumerator PlayerBackFromDifferentAvatarCR(RecordingTake? take)
    {
        if (take is null || People?.GetAvatar(OtherPlaybackAvatar) is not { } speaker)
            yield break;
        // The learner keeps their seat here, so only the speaker has to be put right.
        _comeBack = () => speaker.AvatarRecorder?.CleanUpAfterPlayback();
        yield return ShowSlides(take);
        var eyes = Rig?.EyeTransform;
        speaker.LookAt(eyes);
        Prepare(speaker, take);
        speaker.AvatarRecorder?.ForceLookAt = eyes;
        speaker.Animate(AvatarAnimation.Idle);
        if (DoNotChangeCamera && !RecordingData.SkipFraming)
        {
            LookAtSpeaker(speaker, animate: true);
            yield return Wait.Seconds(TimeToLook);
        }
        yield return ReplayCR(speaker, take, eyes);
        ComeBack();
        if (!ShowAfterwards())
            CameraDirector.Instance?.ResetCamera();
    }

    /// <returns>False if the recording wants no view of its own.</returns>
    private bool ShowAfterwards()
    {
        if (RecordingData.PostPlaybackCameraInstruction?.IsAssigned() != true)
            return false;
        CameraDirector.Instance?.PlayCameraInstruction(RecordingData.PostPlaybackCameraInstruction);
        return true;
    }

    /// <summary>As they were in the answer, on the screens of the room.</summary>
    private static Task ShowSlides(RecordingTake take) =>
        take.SlidesDocumentID is { } document ? PlayerSlidesRecorder.PrepareForPlayback(document) : Task.CompletedTask;
}
