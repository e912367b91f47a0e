using System.Collections;
using Mirevo.Avatars;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Changes room, people and places behind a dark screen.</summary>
public sealed partial class ChangeStagingSequence : Sequence
{
    /// <summary>Seconds in which the sound of the room comes and goes.</summary>
    private const float SoundFade = 0.5f;

    /// <summary>Seconds for what was placed to come to rest.</summary>
    private const float Settling = 0.5f;

    /// <summary>Seconds after which learners are told that something loads.</summary>
    private const float LoadingDelay = 2;

    private readonly Mixer? _mixer = AudioController.Instance?.Mixer;
    private bool _isDone;

    public Staging Staging { get; set; } = new();

    /// <summary>What hides the change; without it the screen fades.</summary>
    public ITransitionFX? TransitionFX { get; set; }

    /// <summary>Seconds between the new scene and the next step.</summary>
    public float DelayBeforeContinuing { get; set; } = 3;

    private static EnvironmentManager Rooms => EnvironmentManager.Instance!;

    private static AvatarManager People => AvatarManager.Instance!;

    private static PlayerRig Rig => PlayerRigManager.Instance!.ActiveRig;

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        TransitionFX ??= Object.Add<FadeOutTransitionFX>();
        yield return SetStaging(Staging);
        _isDone = true;
        yield return Wait.Seconds(DelayBeforeContinuing);
    }

    /// <summary>Whoever leaves in the middle finds picture and sound as they were.</summary>
    protected override void OnDestroy()
    {
        if (_isDone)
            return;
        SystemUIManager.HideLoading();
        FadeRoomSound(isOn: true);
        ScreenFade.Active?.FadeIn();
    }
}
