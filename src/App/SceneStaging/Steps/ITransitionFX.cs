using System.Collections;

namespace Mirevo.SceneStaging.Steps;

/// <summary>Hides the world while it changes. Both halves wait until they are done.</summary>
public interface ITransitionFX
{
    IEnumerator TransitionFXUp(float duration);

    IEnumerator TransitionFXDown(float duration);
}
