/*
 * Stages a replay on the avatar that was recorded. PlaybackCR runs the steps in order: GoOverCR
 * takes the learner to the watcher's seat, ReplayCR plays the take, and ComeBackCR undoes the
 * change. The way back is kept in _comeBack from before the seats change, while _isDark and
 * _isCovered tell what may hide the picture. So Settle can finish the job wherever the replay was
 * left.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Slides;

namespace Mirevo.Activities.Answers;

/// <content>The learner goes over to the listener's seat, watches, and comes back.</content>
public sealed partial class PlaybackSequence
{
    private const float FOV = 45;

    /// <summary>Seconds until the view has turned to whoever speaks.</summary>
    private const float TimeToLook = 1.5f;

    /// <summary>Seconds: the hand reaches for the button that ends the recording.</summary>
    private const float LastReach = 1;

    /// <summary>Gives the learner their body back; null while they have it.</summary>
    private Action? _comeBack;

    /// <summary>
    /// Set before the fade begins and cleared after it has lifted, so that Settle also brings back
    /// the light if a fade was cut off halfway.
    /// </summary>
    private bool _isDark;

    /// <summary>An effect hides the change of seats; for some learners that is the dark, too.</summary>
    private bool _isCovered;

    /// <summary>
    /// PostTimelineCR and OnDestroy both settle; only the first of them may act.
    /// </summary>
    private bool _isSettled;

    /// <summary>Degrees that the view looks below the eyes.</summary>
    private float FaceAngle => MagicWindowMode ? 0 : 7;

    private IEnumerator PlaybackCR(RecordingTake? take)
    {
        if (take is null || People?.GetAvatar(take.RecordedAvatarName, errorOnNotFound: false) is not { } speaker
            || People.GetAvatar(RecordingData.IntendedWatcherAvatar) is not { } watcher)
        {
            MVLogger.Log("No user avatar available to playback", LogClassification.Error);
            // A replay before this one may have left the learner in the watcher's seat, and
            // without a take no ComeBackCR follows to fetch them.
            LeaveOthersSeat();
            yield break;
        }
        if (take.AudioRecording is null)
            MVLogger.Log("[PlaybackSequence] There is no sound of the answer.", LogClassification.Error);
        AppSettings.SoftPauseAllowed = false;
        _isInterruptible = true;
        yield return ShowSlides(take);
        yield return GoOverCR(speaker, watcher, take);
        yield return ReplayCR(speaker, take, watcher.HeadTransform);
        // A skip on the way over is kept until here, so ReplayCR ends at its first check. From now
        // on it is used up, and the way back runs in full.
        _interrupt = false;
        yield return ComeBackCR(watcher);
        _isInterruptible = false;
    }

    private IEnumerator GoOverCR(Avatar speaker, Avatar watcher, RecordingTake take)
    {
        // False if the learner already sits there, for instance after another replay in a row.
        // Then there is no jump to hide, and a short dark is enough, or nothing at all between
        // replays.
        bool changesSeat = People!.GetCurrentlyEmbodiedAvatar() != watcher;
        if (changesSeat)
            yield return CoverCR(speaker, watcher);
        else if (!MultiTakePlayback)
            yield return DarkenCR();
        // Stored before the rig moves, so that Settle can undo a change of seats that was cut off
        // at any later step.
        _comeBack = () => ReturnTo(speaker, watcher);
        if (changesSeat)
        {
            speaker.StopPuppeting();
            Rig?.SwitchToAvatarsPoV(watcher, PlayerRig.PoVMode.PoVOnly);
            if (!AppSettings.Features.VR)
                speaker.SetHidden(false);
        }
        Prepare(speaker, take);
        LookAtSpeaker(speaker);
        if (!AppSettings.Features.VR)
        {
            speaker.Animate(AvatarAnimation.Idle);
            speaker.SetIK(true);
        }
        if (changesSeat)
        {
            // Without the magic window, the view is set at once while the effect still hides it,
            // so nobody sees it swing round.
            LookAtSpeaker(speaker, animate: false);
            yield return UncoverCR();
            yield break;
        }
        yield return LightUpCR();
        if (AppSettings.Features.VR || DoNotChangeCamera)
            yield break;
        LookAtSpeaker(speaker, animate: true);
        yield return Wait.Seconds(TimeToLook);
    }

    private IEnumerator ComeBackCR(Avatar watcher)
    {
        var learner = People!.UserAvatar;
        // With _comeBack gone, Settle does not move the learner either, and they keep the
        // watcher's seat.
        if (!ReturnToRecordedBodyAfterPlayback && MultiTakePlayback)
        {
            _comeBack = null; // The next replay goes on from here.
            yield break;
        }
        // With FadeOut and FadeIn, the effect covers the change and lifts after it. With FadeOut
        // alone, _isCovered stays true, and Settle fades in what is still dark.
        bool showsEffect = !MultiTakePlayback;
        if (showsEffect && RecordingData.FadeOut)
            yield return CoverCR(watcher, learner);
        if (!ReturnToRecordedBodyAfterPlayback)
            yield return DarkenCR();
        ComeBack();
        yield return LightUpCR();
        if (showsEffect && RecordingData.FadeIn)
            yield return UncoverCR();
    }

    /// <summary>After replays in a row, of which the last has nothing to show.</summary>
    private void LeaveOthersSeat()
    {
        if (ReturnToRecordedBodyAfterPlayback && People?.UserAvatar is { } learner && Rig is { CurrentPoVAvatar: { } now } rig && now != learner)
            rig.SwitchToAvatarsPoV(learner, PlayerRig.PoVMode.Embodied);
    }

    private void ReturnTo(Avatar speaker, Avatar watcher)
    {
        speaker.AvatarRecorder?.CleanUpAfterPlayback();
        if (RecordingData.PostPlaybackCameraRest)
            View?.ResetToDefault();
        if (ReturnToRecordedBodyAfterPlayback)
        {
            Rig?.SwitchToAvatarsPoV(speaker, PlayerRig.PoVMode.Embodied);
            watcher.SetToWaitAnimation();
            watcher.LookAt(speaker);
        }
        else
        {
            // The learner stays with the watcher, but gets that body as their own only if the
            // camera is to rest as well; otherwise they keep the mere point of view that GoOverCR
            // gave them.
            if (RecordingData.PostPlaybackCameraRest)
                Rig?.SwitchToAvatarsPoV(watcher, PlayerRig.PoVMode.Embodied);
            speaker.Animate(AvatarAnimation.Idle);
            speaker.LookAt(watcher);
        }
        if (MagicWindowMode)
            View?.SetUserControlMode(CameraControlMode.None);
        // A view that the recording wants for afterwards wins; the camera is reset only if there
        // is none.
        if (!ShowAfterwards())
            CameraDirector.Instance?.ResetCameraInPlace();
    }

    private void ComeBack()
    {
        _comeBack?.Invoke();
        // Used up, so that Settle does not go back a second time after the replay has ended as
        // usual.
        _comeBack = null;
    }

    private static void Prepare(Avatar speaker, RecordingTake take)
    {
        if (speaker.AvatarRecorder is not { } recorder)
            return;
        // The frames go into a list of their own, because TrimEnd shortens it. On the list of the
        // take, each replay would cut off another second: 10 seconds, then 9, then 8.
        recorder.Recording = take.Motion is { } motion ? motion with { Frames = [.. motion.Frames] } : new();
        if (AppSettings.Features.VR)
            recorder.Recording.TrimEnd(LastReach);
        recorder.PrepareForPlayback();
    }

    /// <summary>
    /// Turns the other people in the room; the overload with animate turns the learner's view.
    /// </summary>
    private void LookAtSpeaker(Avatar speaker)
    {
        if (!RecordingData.LookAtUser)
            return;
        foreach (var listener in People!.GetActiveAvatars(includeUser: false).Where(one => one != speaker))
            listener.LookAt(speaker);
    }

    private void LookAtSpeaker(Avatar speaker, bool animate)
    {
        if (View is not { } view)
            return;
        if (MagicWindowMode)
        {
            view.LookAt(speaker.GazeTarget!.Position, CameraController.DefaultFOV, 7, animate: true);
            view.SetUserControlMode(CameraControlMode.GyroAndDrag);
        }
        else
        {
            view.LookAt(speaker, FOV, FaceAngle, animate);
        }
    }

    /// <summary>
    /// This is no iterator: the flag is set as soon as it is called, before the effect takes its
    /// first step. UncoverCR clears it only once the effect is over.
    /// </summary>
    private IEnumerator CoverCR(Avatar from, Avatar? to)
    {
        _isCovered = true;
        return _effect.TransitionFXUp(from, to);
    }

    private IEnumerator UncoverCR()
    {
        yield return _effect.TransitionFXDown();
        _isCovered = false;
    }

    private IEnumerator DarkenCR()
    {
        _isDark = true;
        yield return ScreenFade.Active?.FadeOutCR(FadeTime);
    }

    private IEnumerator LightUpCR()
    {
        if (_isDark)
            yield return ScreenFade.Active?.FadeInCR(FadeTime);
        _isDark = false;
    }

    /// <summary>Wherever the replay was left, the learner is where its end would have brought them.</summary>
    private void Settle()
    {
        if (_isSettled)
            return; // The next step may have begun.
        _isSettled = true;
        // The seats change before the light comes back, so that the jump stays hidden.
        ComeBack();
        if (PlayerSlidesRecorder.Instance is { IsPlaying: true } slides)
            slides.StopPlayback();
        if ((_isDark || _isCovered) && ScreenFade.Active is { Amount: > 0 } fade)
            fade.FadeIn();
    }
}
