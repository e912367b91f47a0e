/*
 * Shows a model answer from another point of view: TimelineCR darkens the screen, swaps the seats,
 * lights up and plays the section, and PostTimelineCR undoes the swap in the dark again.
 * ChangeSeats leaves the way back in _putBack, which PutBack runs once at most. OnDestroy uses the
 * same path, so that a sequence that is broken off also restores people, view and light.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Watching;

/// <summary>Puts somebody into the learner's seat, who answers for them, and lets the learner watch from the other side.</summary>
public sealed class ModelInterventionWatchSequence : Sequence
{
    /// <summary>Seconds in the dark, until everybody sits.</summary>
    private const float PauseInDark = 1;

    /// <summary>
    /// Null while nothing has been changed, or once it has been put back.
    /// </summary>
    private Action? _putBack;
    /// <summary>
    /// Set before fading out and cleared only after fading in, so a sequence destroyed during
    /// either fade still counts as dark.
    /// </summary>
    private bool _isDark;

    public Script? Script { get; set; }

    public string ModelInteractionScriptSection { get; set; } = "";

    public string ModelInteractionAvatar { get; set; } = "";

    public string MirevoWith { get; set; } = "";

    public string ModelInteractionUserSeat { get; set; } = "";

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    protected override IEnumerator TimelineCR()
    {
        yield return DarkenCR();
        ChangeSeats();
        yield return Wait.Seconds(PauseInDark);
        yield return LightUpCR();
        if (Script?.GetSectionUsingID(ModelInteractionScriptSection) is { } section)
            yield return AnimationManager.Instance?.PlaySection(section);
    }

    protected override IEnumerator PostTimelineCR()
    {
        yield return DarkenCR();
        PutBack();
        yield return LightUpCR();
        yield return base.PostTimelineCR();
    }

    protected override void OnDestroy()
    {
        PutBack();
        if (_isDark)
            ScreenFade.Active?.FadeIn();
    }

    private IEnumerator DarkenCR()
    {
        _isDark = true;
        yield return ScreenFade.Active?.FadeOutCR();
    }

    private IEnumerator LightUpCR()
    {
        yield return ScreenFade.Active?.FadeInCR();
        _isDark = false;
    }

    private void ChangeSeats()
    {
        // Without the model nobody is moved and _putBack stays null, yet the section still plays.
        if (AvatarManager.Instance is not { } people || people.GetAvatar(ModelInteractionAvatar) is not { } model)
            return;
        var learner = people.UserAvatar;
        var partner = people.GetAvatar(MirevoWith);
        // Seat, activity and the rig's place are noted before anything changes, since the way back
        // relies on them.
        var (seat, wasThere) = (model.CurrentSeat, model.Object.ActiveSelf);
        var (position, rotation) = (Rig?.Transform.Position ?? default, Rig?.Transform.Rotation ?? Quaternion.Identity);
        _putBack = () =>
        {
            if (seat.Exists())
                model.PlaceInSeat(seat);
            model.Object.ActiveSelf = wasThere;
            learner?.SetHidden(false);
            CameraDirector.Instance?.ResetCameraInPlace();
            if (learner is not null)
            {
                // With a body, the learner returns into it, wherever it is; the noted position
                // serves only learners without one.
                Rig?.SwitchToAvatarsPoV(learner, PlayerRig.PoVMode.Embodied);
                return;
            }
            Rig?.LeaveAvatar();
            Rig?.SetPositionRotation(position, rotation, PlayerRig.ReferencePoint.Ground);
        };
        model.Object.ActiveSelf = true;
        // The model takes the seat of the learner's body or, if there is none, the seat that the
        // environment keeps for the user.
        model.PlaceInSeat(learner?.CurrentSeat ?? EnvironmentManager.Instance?.GetUserSeat());
        model.LookAt(partner);
        SeeFromOtherSide(partner);
        learner?.SetHidden(true); // Whoever leaves their body shows it.
    }

    /// <summary>
    /// Without a headset, the script's first camera instruction decides. Otherwise, or if it has
    /// none, the named seat comes next, then the partner's eyes. If none of these is there, the
    /// view stays.
    /// </summary>
    private void SeeFromOtherSide(Avatar? partner)
    {
        if (!AppSettings.Features.VR && Script?.GetFirstCameraInstruction(ignoreDefault: true) is { } view)
            CameraDirector.Instance?.PlayCameraInstruction(view);
        else if (ModelInteractionUserSeat.Length > 0)
            Rig?.SwitchToSeatPoV(EnvironmentManager.Instance?.GetSeat(ModelInteractionUserSeat));
        else if (partner is not null)
            Rig?.SwitchToAvatarsPoV(partner, PlayerRig.PoVMode.PoVOnly);
    }

    private void PutBack()
    {
        _putBack?.Invoke();
        _putBack = null;
    }
}
