using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.UI.Placement;

namespace Mirevo.Activities.Answers;

/// <content>Who looks at whom, and what is where.</content>
public sealed partial class RecordingSequence
{
    private const float Close = 45;
    private const float Far = 60;

    /// <summary>Degrees below the eyes, so that a face is above the middle of the picture.</summary>
    private const float FaceAngle = 7;

    /// <summary>Around people who have to fit into the view, as a share of it.</summary>
    private const float Margin = 0.5f;

    /// <summary>Seconds for which the learner has to see whom they talk to.</summary>
    private const float EyeContact = 2;

    /// <summary>Keeps all panels of steps before the learner; this one places them itself.</summary>
    private PositionForUser? _screen;

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    private static CameraController? View => AppSettings.Features.VR ? null : Rig?.CameraController;

    /// <summary>The learner finds the listener by turning their device.</summary>
    private bool MagicWindowMode => View is not null && AppSettings.Features.Gyro && RecordingData.GyroWindow;

    private void LookAtUser()
    {
        if (RecordingData.LookAtUser)
            Array.ForEach(Listeners, static listener => listener.LookAt(Rig?.EyeTransform));
    }

    /// <param name="displacement">Degrees by which the view is below the eyes, which a panel may need.</param>
    private IEnumerator ShowListenersCR(float displacement = 0)
    {
        if (MagicWindowMode && IntendedWatcherAvatar is { } watcher)
            return WaitMagicWindowStart(watcher, View!);
        if (RecordingData.RecordCameraInstruction?.IsAssigned() == true)
            CameraDirector.Instance?.PlayCameraInstruction(RecordingData.RecordCameraInstruction);
        else if (!RecordingData.SkipFraming && Listeners.Length > 0)
        {
            View?.FrameAvatarsUsingFOV(Listeners, animateTransition: true, Margin);
            if (RecordingData.RecordingFOV > 0)
                LookAtWatcher(RecordingData.RecordingFOV, displacement);
        }
        if (RecordingData.SkipFraming || RecordingData.RecordCameraInstruction?.IsAssigned() == true)
            MeetEyes();
        return Enumerable.Empty<object>().GetEnumerator();
    }

    /// <summary>Authors may show more than a face, such as the table; in the replay the learner would stare at that.</summary>
    private void MeetEyes()
    {
        if (IntendedWatcherAvatar?.GazeTarget is { } eyes)
            View?.MeetEyes(eyes.Position);
    }

    private void LookAtWatcher(float fov, float displacement)
    {
        if (IntendedWatcherAvatar is { } watcher)
            View?.LookAt(watcher, fov, displacement, animate: true);
    }

    /// <summary>After the answer.</summary>
    private void LookBack()
    {
        if (MagicWindowMode)
            View?.SetFOV(Far, animate: true);
        else if (RecordingData.PostRecordCameraInstruction?.IsAssigned() == true)
            CameraDirector.Instance?.PlayCameraInstruction(RecordingData.PostRecordCameraInstruction);
        else if (!RecordingData.SkipFraming)
            LookAtWatcher(Far, AppSettings.Features.Gyro ? 0 : FaceAngle);
    }

    private IEnumerator WaitMagicWindowStart(Avatar watcher, CameraController view)
    {
        yield return ScreenFade.Active?.FadeOutCR();
        var eyes = watcher.GazeTarget!;
        view.LookAt(eyes.Position, Far, FaceAngle, animate: true);
        view.SetUserControlMode(CameraControlMode.Gyro);
        yield return Wait.Seconds(0.2f);
        view.ResetGyroOrientation();
        if (!DisableUI)
            MagicWindowUI.Show();
        yield return ScreenFade.Active?.FadeInCR();
        for (float seen = 0; seen < EyeContact && !MagicWindowUI.SelectionMade;)
        {
            yield return null;
            seen = eyes.IsVisibleFromCamera(view.Camera!) ? seen + World.Clock.Delta : 0;
        }
        yield return MagicWindowUI.HideCR();
        if (MagicWindowUI.SelectionMade)
        {
            view.SetUserControlMode(CameraControlMode.None);
            view.LookAt(eyes.Position, Close, FaceAngle, animate: true);
        }
        else
        {
            view.SetFOV(Close, animate: true);
        }
    }

    /// <summary>With a headset, the panels stand between the learner and whom they talk to, as low as usual.</summary>
    private void PlacePanels()
    {
        if (!AppSettings.Features.VR || IntendedWatcherAvatar is not { } watcher || watcher == CurrentlyEmbodiedAvatar || Rig is not { } rig)
            return;
        _screen = Object.Box().Canvas?.Object.Find<PositionForUser>();
        if (_screen is null)
            return;
        _screen.Enabled = false;
        PositionHelper.BelowFace(_screen.Transform, rig.EyeTransform, watcher.HeadTransform);
        _screen.Transform.Position += Vector3.UnitY * _screen.OffsetFromPivot.Y;
    }

    private void ShowReminders()
    {
        if (!RecordingData.ShowReminders || DisableUI)
            return;
        ReminderPanel.Populate(Localisation.GetText(TermOf(RemindersKey)));
        if (ScriptTarget.Find(RecordingData.RemindersAnchor, warnIfMissing: false)?.Object.FindInChildren<Canvas>() is { } screen)
            ReminderPanel.Object.SetParent(screen.Object, keepWorld: false);
        ReminderPanel.Show();
        ScreenReaderManager.Instance?.Announce(ReminderPanel.Object);
    }
}
