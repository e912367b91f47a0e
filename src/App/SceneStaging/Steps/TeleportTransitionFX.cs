using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Swap;
using Mirevo.SceneStaging.Triggers;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Hides the world behind light, or behind the dark for those whom effects harm. It takes as long as it is told.</summary>
public sealed class TeleportTransitionFX : Component, ITransitionFX
{
    public IEnumerator TransitionFXUp(float duration) => ChangeCR(duration, end: 1);

    public IEnumerator TransitionFXDown(float duration) => ChangeCR(duration, end: 0);

    private static IEnumerator ChangeCR(float duration, float end)
    {
        var effect = PlayerRigManager.Instance?.ActiveRig.Object.FindInChildren<MirevoingCameraFX>();
        TransitionManager.WorldTransition(effect, end, transitionUp: end > 0);
        yield return Wait.Seconds(duration);
    }
}
