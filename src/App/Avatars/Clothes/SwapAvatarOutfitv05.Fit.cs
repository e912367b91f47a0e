/*
 * Adjusts shapes and materials to the outfit that is worn. PutOn calls Fit once _worn is set, and
 * then applies the stance to the clothes. Shapes raised on the wearer are kept in _fits, so that
 * ClearShapes, which RemoveOutfit calls, lowers just those before other clothes go on.
 */
using Mirevo.Engine.Drawing;
using Mirevo.People;

namespace Mirevo.Avatars.Clothes;

/// <content>Hair gives way to a hat, and a skirt lies flat on a chair.</content>
public sealed partial class SwapAvatarOutfitv05
{
    private readonly List<string> _fits = [];
    private string _stance = "";

    private AvatarHeadwearTargets_v05? Targets => Object.Find<AvatarHeadwearTargets_v05>();

    /// <summary>Lets the clothes take the shape that they have on a body that sits, stands or lies.</summary>
    public void ApplyClothingStanceBlendshape(ClothingStanceType clothingStanceType)
    {
        // The shape of the last stance goes back to 0 first; otherwise two stances would both stay
        // at 100 on the same clothes.
        SetClothingBlendshape(_stance, 0);
        _stance = OutfitBank_v05.Current.OutfitSettings.GetClothingStanceProfile(clothingStanceType)?.BlendshapeName ?? "";
        if (SetClothingBlendshape(_stance, 100))
            MVLogger.Log($"[ClothingStance] '{Object.Name}': {clothingStanceType} -> '{_stance}' of '{CurrentOutfitID}'.");
    }

    private void Fit(OutfitEntry outfit)
    {
        var bank = OutfitBank_v05.Current;
        bool hasHat = bank.IsHeadwearWorn(outfit, Avatar.Info);
        _worn!.FindChild(Headwear)?.ActiveSelf = hasHat;
        // Only a bare head gets the replacement materials, while the shape of the clothing fit
        // profile is applied with or without a hat.
        if (hasHat)
            FitBody(bank.OutfitSettings.GetHeadwearProfile(outfit.HeadwearProfileID)?.FitBlendshapeName);
        else
            Targets?.ApplyOverride(outfit.ClothingFitProfileID);
        FitBody(bank.OutfitSettings.GetClothingFitProfile(outfit.ClothingFitProfileID)?.FitBlendshapeName);
    }

    private void FitBody(string? shape)
    {
        // Noted only if a target really has the shape, so nothing is lowered later that was not
        // raised.
        if (shape is { Length: > 0 } && Targets?.ApplyBlendshape(shape, 100) == true)
            _fits.Add(shape);
    }

    private void ClearShapes()
    {
        foreach (string shape in _fits)
            Targets?.ApplyBlendshape(shape, 0);
        _fits.Clear();
        Targets?.RestoreOriginalMaterials();
    }

    /// <returns>False if nothing that is worn has the shape.</returns>
    private bool SetClothingBlendshape(string shape, float weight)
    {
        bool isThere = false;
        // Inactive meshes are included, so headwear that Fit has hidden is shaped too; with
        // nothing worn the loop is empty.
        foreach (var mesh in _worn?.FindAllInChildren<SkinnedMeshRenderer>(inactive: true) ?? [])
        {
            if (mesh.Shapes.IndexOf(shape) is not (>= 0 and var index))
                continue;
            (mesh.Shapes[index], isThere) = (weight, true);
        }
        return isThere;
    }
}
