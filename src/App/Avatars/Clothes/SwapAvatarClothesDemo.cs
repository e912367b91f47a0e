/*
 * Swaps the body for an instance of one model and back; Apply and RemoveClothing can be called
 * repeatedly, as each starts from whatever is worn now.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;

namespace Mirevo.Avatars.Clothes;

/// <summary>Shows somebody in other clothes and back again, whenever it is told to.</summary>
public sealed class SwapAvatarClothesDemo : Component
{
    private SceneObject? _clothes;

    /// <summary>For the log.</summary>
    public string ID { get; init; } = "";

    public required Model AvatarOutfit { get; init; }

    private SceneObject Body => Object.GetChild("Body");

    public void Apply()
    {
        // Otherwise a second call would lose hold of the first instance and leave it on the
        // skeleton.
        RemoveClothing();
        _clothes = AvatarOutfit.InstantiateOn(Object.Get<Skeleton>());
        Body.ActiveSelf = false;
        MVLogger.Log($"Applied outfit: {ID}");
    }

    public void RemoveClothing()
    {
        _clothes?.Destroy();
        // Forgotten here, so that a second removal does not destroy it again.
        _clothes = null;
        if (Object.Exists())
            Body.ActiveSelf = true;
    }

    protected override void OnStart() => Apply();

    protected override void OnDestroy() => RemoveClothing();
}
