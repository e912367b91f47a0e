/*
 * Shows one behaviour again after the learner picks it from the results. Depending on
 * ReplayResponse, ReplayObservationCR plays the lines, explains them, or does both, and then
 * restores the view if the lines were seen from elsewhere. ReplayScriptCR first rebuilds the poses
 * of that moment, then shows the rewind sign, then speaks the lines. While _replaying is set, a
 * click in Update sets _interruptedReplay and cuts the speech.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Directions;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Activities.Observing;

/// <content>A moment comes again, if the content wants it as somebody else saw it, and is explained.</content>
public sealed partial class ObservationSequence
{
    private const float PauseBeforeReplay = 0.8f;

    /// <summary>Degrees from the lower to the upper edge, and below the face of who speaks.</summary>
    private const float ReplayFOV = 60;
    private const float FaceAngle = 7;

    /// <summary>Around people who have to fit into the view, as a share of it.</summary>
    private const float Margin = 0.5f;

    /// <summary>Of a line that says nothing about what people do: they turn to who speaks.</summary>
    private static readonly AvatarDirection _plain = new();

    /// <summary>
    /// True just while the lines are spoken, so a click during the rewind sign or the pause
    /// interrupts nothing.
    /// </summary>
    private bool _replaying;
    private bool _interruptedReplay;

    private IEnumerator ReplayObservationCR(Observation one)
    {
        bool sawFromElsewhere = false;
        if (_round.ReplayResponse != ObservationRound.ReplayResponses.Popup)
        {
            sawFromElsewhere = one.ReplayPoV.Length > 0 || one.UseReplayCameraDirection;
            yield return ReplayScriptCR(one, _script.Sections[0]);
        }
        if (_round.ReplayResponse != ObservationRound.ReplayResponses.Script)
            yield return ExplainCR(one);
        // Comes after the explanation, which is therefore read in the view of the replay.
        if (sawFromElsewhere)
            yield return ComeBackCR();
    }

    private IEnumerator ReplayScriptCR(Observation one, ScriptSection scene)
    {
        // The behaviour needs at least one line, and its first must be in the scene; FindProblems
        // reports content that breaks either rule.
        int first = scene.GetIndexByID(one.SpeechPartIDs[0]);
        int begin = Math.Max(0, first - one.ReplayPreroll);
        if (one is { UseReplayCameraDirection: false, ReplayPoV.Length: > 0 })
            yield return LookThroughCR(one.ReplayPoV, scene.Parts[first].Character, () => LookAsThen(scene, begin));
        else
            LookAsThen(scene, begin);
        yield return ReplayUI.RunCR();
        int length = 1;
        while (length < one.SpeechPartIDs.Count && scene.GetIndexByID(one.SpeechPartIDs[length]) == first + length)
            length++;
        yield return Wait.Seconds(PauseBeforeReplay);
        (_interruptedReplay, _replaying) = (false, true);
        for (int i = begin; i < Math.Min(first + length, scene.Parts.Count) && !_interruptedReplay; i++)
        {
            PointAt(one, scene.Parts[i]);
            // The line must not move the camera when the moment is seen through somebody's eyes.
            _line = StartRoutine(Speech.PlayPart(scene.Parts[i], allowCameraMovement: one.ReplayPoV.Length == 0, scene));
            yield return _line;
        }
        _replaying = false;
        Captions?.HideCaptions();
    }

    /// <summary>Everybody looks where they looked when this line began, in the mood that they were in.</summary>
    private void LookAsThen(ScriptSection scene, int line)
    {
        // Poses build on each other, so everybody returns to the start and all directions up to
        // this line are run through without their animations.
        ResetCharacters();
        for (int i = 0; i <= line; i++)
        {
            var part = scene.Parts[i];
            // Of the line about to begin, just the directions at its very start apply: one at 0
            // does, one at 2.5 is left to the playing itself.
            foreach (var direction in part.Animations.DefaultIfEmpty(_plain).Where(direction => i < line || direction.TimeCode <= 0))
            {
                // A direction without a subject is meant for whoever speaks the line.
                string subject = direction.Subject.Length > 0 ? direction.Subject : part.Character;
                AvatarDirection.Play(AvatarManager.Instance?.GetAvatar(subject, errorOnNotFound: false), direction, audioLength: subject == part.Character ? 1 : 0, skipAnimations: true);
            }
        }
    }

    private static IEnumerator LookThroughCR(string viewer, string speaker, Action arrange)
    {
        // Without an active fade this yields null, which waits one frame.
        yield return ScreenFade.Active?.FadeOutCR();
        if (AvatarManager.Instance?.GetAvatar(viewer) is { } other && Rig is { } rig)
        {
            other.Animate(AvatarAnimation.Idle);
            rig.SwitchToAvatarsPoV(other, PlayerRig.PoVMode.PoVOnly);
            if (AvatarManager.Instance.GetAvatar(speaker) is { } talking)
                rig.CameraController?.LookAt(talking, ReplayFOV, FaceAngle, animate: false);
        }
        // Runs while the screen is dark, so nobody sees the poses jump, and also when the viewer
        // or the rig is missing.
        arrange();
        yield return ScreenFade.Active?.FadeInCR();
    }

    private static void PointAt(Observation one, SpeechPart part)
    {
        // Called before each line: without a camera direction of its own, the behaviour lets the
        // learner's avatar turn to each speaker in turn.
        if (!one.UseReplayCameraDirection)
            AvatarManager.Instance?.UserAvatar?.LookAt(AvatarManager.Instance.GetAvatar(part.Character));
        else if (one.ReplayCameraDirection?.IsAssigned() == true)
            CameraDirector.Instance?.PlayCameraInstruction(one.ReplayCameraDirection);
        else
            Log.Warning("Observation", $"make sure you set camera direction in the observation round for '{one.Description}'");
    }

    private IEnumerator ExplainCR(Observation one)
    {
        // A blank header is replaced by the name that the behaviour has in the table of results.
        string header = GetText($"{one.Key}/header");
        return ExplanationUI.RunCR(
            string.IsNullOrWhiteSpace(header) ? GetText(one.Key) : header, GetText($"{one.Key}/description"), Localisation.GetText("CONTINUE"), null);
    }

    private IEnumerator ComeBackCR()
    {
        yield return ScreenFade.Active?.FadeOutCR();
        CameraDirector.Instance?.RestoreHiddenEmbodiedAvatar();
        if (AvatarManager.Instance?.UserAvatar is { } own)
            Rig?.SwitchToAvatarsPoV(own, PlayerRig.PoVMode.Embodied);
        if (_round.ReframeAvatarsAfterReplay)
            Rig?.CameraController?.FrameAvatarsUsingFOV(AvatarManager.Instance?.GetActiveAvatars(includeUser: false) ?? [], animateTransition: false, Margin);
        // Played after the framing, so the script's own start instruction has the last word on the
        // camera.
        CameraDirector.Instance?.PlayCameraInstruction(_script.StartCameraInstruction);
        ResetCharacters();
        yield return ScreenFade.Active?.FadeInCR();
    }
}
