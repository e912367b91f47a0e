using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.Sessions.Units;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Shows the room from where the content asks for it. A headset follows the learner's head instead.</summary>
public sealed class CameraDirector : Singleton<CameraDirector>
{
    private const float FadeSeconds = 0.5f;

    private Avatar? _hidden;
    private HeadsInView _heads = null!;

    /// <summary>For who wants to come back to this view.</summary>
    public CameraInstruction? LastPlayedInstruction { get; private set; }

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    /// <summary>In a new scene, nobody comes back to a view of the one before.</summary>
    /// <param name="firstView">Null leaves the learner's view as it is.</param>
    public void Begin(CameraInstruction? firstView)
    {
        LastPlayedInstruction = null;
        PlayCameraInstruction(firstView);
        _heads.Arrange();
    }

    public void PlayCameraInstruction(CameraInstruction? instruction)
    {
        if (AppSettings.Features.VR || instruction?.IsAssigned() != true)
            return;
        var bank = ScenarioManager.Instance?.CurrentScenario?.CameraDirectionBank;
        if (bank?.GetCameraDirectionByID(StateManagement.GetStateString(instruction.CameraDirectionID)) is not { } direction)
        {
            Log.Error("Camera", $"CameraInstruction with cameraDirectionID {instruction.CameraDirectionID} not found in the bank.");
            return;
        }
        LastPlayedInstruction = instruction;
        Show(direction, instruction.Transition);
    }

    /// <summary>Straight ahead from where the staging has put the learner.</summary>
    public void ResetCamera()
    {
        Rig?.CameraController?.ResetToDefault();
        if (!AppSettings.Features.VR && Rig is { } rig)
        {
            if (rig.CurrentPoVAvatar is { } body)
                rig.PlaceInHead(body);
            else if (EnvironmentManager.Instance?.GetSeatOfLearner() is { } seat)
                rig.SetPositionRotation(PlayerRig.FindEyesIn(seat), seat.Transform.Rotation, PlayerRig.ReferencePoint.Ground);
        }
        RestoreHiddenEmbodiedAvatar();
        _heads.Arrange();
    }

    /// <summary>Straight ahead from where the view is, unless it hides the learner's body: that would stand in it then.</summary>
    public void ResetCameraInPlace()
    {
        if (_hidden.Exists())
            ResetCamera();
        else
            Rig?.CameraController?.ResetToDefault();
    }

    public void RestoreHiddenEmbodiedAvatar()
    {
        if (!_hidden.Exists())
            return;
        AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar()?.SetBodyForFirstPersonPoV(true, false);
        _hidden.SetHidden(false);
        _hidden = null;
    }

    protected override void OnCreate() => _heads = Object.Add<HeadsInView>();

    private void Show(BaseCameraDirection direction, CameraTransitionType transition)
    {
        if (_hidden.Exists())
        {
            _hidden.SetHidden(false);
            _hidden.SetToIdleAnimation();
        }
        _hidden = direction.HideEmbodiedAvatar ? AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar() : null;
        _hidden?.SetHidden(true);
        if (transition != CameraTransitionType.Fade || ScreenFade.Active is not { } fade)
        {
            Play(direction, animate: transition == CameraTransitionType.Lerp);
            return;
        }
        fade.FadeOut(FadeSeconds, affectAudio: false, onComplete: () =>
        {
            Play(direction, animate: false);
            fade.FadeIn(FadeSeconds, affectAudio: false);
        });
    }

    private void Play(BaseCameraDirection direction, bool animate)
    {
        direction.PlayDirection(animate);
        _heads.Arrange();
    }
}
