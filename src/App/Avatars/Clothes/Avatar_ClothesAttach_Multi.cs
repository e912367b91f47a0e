using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;

namespace Mirevo.Avatars.Clothes;

/// <summary>Changes between some outfits without the catalogue, for demonstrations and people who are in none.</summary>
public sealed class Avatar_ClothesAttach_Multi(params IReadOnlyList<Model> outfits) : Component
{
    private SceneObject? _currentOutfit;
    private int _outfitIndex;

    public void ApplyOutfit(int index)
    {
        if (index < 0 || index >= outfits.Count)
        {
            Log.Warning("Avatars", "Outfit index out of range");
            return;
        }
        _currentOutfit?.Destroy();
        _currentOutfit = outfits[_outfitIndex = index].InstantiateOn(Object.Get<Skeleton>());
        Object.GetChild("Body").ActiveSelf = false;
    }

    /// <summary>Puts on the next one, and after the last the first.</summary>
    public void OnToggleOutfitButtonPressed() => ApplyOutfit((_outfitIndex + 1) % outfits.Count);

    protected override void OnStart() => ApplyOutfit(0);
}
