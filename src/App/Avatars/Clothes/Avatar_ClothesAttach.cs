/*
 * Hangs an instance of the given model on the skeleton at start and hides the body, then undoes
 * both when the component is destroyed.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;

namespace Mirevo.Avatars.Clothes;

/// <summary>Dresses somebody in a file of clothes that stands in no catalogue.</summary>
public sealed class Avatar_ClothesAttach(Model outfit) : Component
{
    private SceneObject? _clothes;

    private SceneObject Body => Object.GetChild("Body");

    protected override void OnStart()
    {
        _clothes = outfit.InstantiateOn(Object.Get<Skeleton>());
        Body.ActiveSelf = false;
    }

    protected override void OnDestroy()
    {
        // Still null if OnStart never dressed anybody, and then the body was not hidden either.
        if (_clothes is null)
            return;
        _clothes.Destroy();
        if (Object.Exists())
            Body.ActiveSelf = true;
    }
}
