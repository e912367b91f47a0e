using Mirevo.Engine.Animation;
using Mirevo.Sessions.Packs;

namespace Mirevo.Avatars;

/// <summary>Changes an avatar's clothes.</summary>
public sealed class SwapAvatarOutfitv05 : Component
{
    private SceneObject? _worn;

    /// <returns>False if these clothes cannot be had; then the old ones stay on.</returns>
    public async Task<bool> ApplyOutfitAsync(string outfitID)
    {
        var clothes = await AddressablesManager.Current.LoadOutfitAsync(Object.Get<Avatar>().Info, outfitID);
        if (clothes is null || !this.Exists())
            return false;
        _worn?.Destroy();
        _worn = clothes.InstantiateOn(Object.Get<Skeleton>());
        _worn.SetParent(Object.GetChild(AvatarBody.Meshes), keepWorld: false); // They vanish with the body.
        Object.Get<Avatar>().SortMeshes();
        Object.GetChild("Body").ActiveSelf = false; // The one that came with its own clothes.
        return true;
    }
}
