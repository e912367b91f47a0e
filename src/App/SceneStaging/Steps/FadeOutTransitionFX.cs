using System.Collections;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Fades picture and sound, out always in half a second.</summary>
public sealed class FadeOutTransitionFX : Component, ITransitionFX
{
    public IEnumerator TransitionFXUp(float duration)
    {
        yield return ScreenFade.Active?.FadeOutCR();
    }

    public IEnumerator TransitionFXDown(float duration)
    {
        yield return ScreenFade.Active?.FadeInCR(duration);
    }
}
