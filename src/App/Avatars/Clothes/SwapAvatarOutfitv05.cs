using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;
using Mirevo.People;
using Mirevo.Sessions.Packs;

namespace Mirevo.Avatars.Clothes;

/// <summary>Dresses an avatar. Who is undressed wears the clothes that their own file brings.</summary>
public sealed partial class SwapAvatarOutfitv05 : Component
{
    private const string Body = "Body";
    private const string Headwear = "Headwear";

    private SceneObject? _worn;
    private int _outfitRequestVersion;

    internal enum Result
    {
        Worn,

        /// <summary>Somebody has asked for other clothes since.</summary>
        Overtaken,

        /// <summary>The old clothes stay on, as they do in the next case.</summary>
        NotLoaded,
        NoOutfit,

        /// <summary>Undressed.</summary>
        Broken,
    }

    /// <summary>Empty for who is undressed.</summary>
    public string CurrentOutfitID { get; private set; } = "";

    private Avatar Avatar => Object.Get<Avatar>();

    /// <summary>The newest of several requests wins.</summary>
    /// <returns>True if this outfit is worn now.</returns>
    public async Task<bool> ApplyOutfitAsync(string outfitID) => await PutOnAsync(outfitID) == Result.Worn;

    public void RemoveOutfit()
    {
        ClearShapes();
        _worn?.Destroy();
        _worn = null;
        CurrentOutfitID = "";
        Object.GetChild(Body).ActiveSelf = true;
    }

    internal async Task<Result> PutOnAsync(string outfitID)
    {
        int request = ++_outfitRequestVersion;
        var clothes = await AddressablesManager.Current.LoadOutfitAsync(Avatar.Info, outfitID);
        if (!this.Exists() || request != _outfitRequestVersion)
            return Result.Overtaken;
        if (clothes is null)
            return Result.NotLoaded;
        if (!clothes.Nodes.Any(static node => node.Name == Body))
        {
            MVLogger.Log($"The file of '{outfitID}' for {Avatar.AvatarBankID} has no outfit in it", LogClassification.Error);
            return Result.NoOutfit;
        }
        return PutOn(clothes, OutfitBank_v05.Current.GetByID(outfitID)!) ? Result.Worn : Result.Broken;
    }

    protected override void OnEnable() => Avatar.OnClothingStanceTypeChanged += ApplyClothingStanceBlendshape;

    protected override void OnDisable() => Avatar.OnClothingStanceTypeChanged -= ApplyClothingStanceBlendshape;

    private bool PutOn(Model clothes, OutfitEntry outfit)
    {
        RemoveOutfit();
        try
        {
            _worn = clothes.InstantiateOn(Object.Get<Skeleton>());
        }
        catch (InvalidOperationException error) // Made for other bones.
        {
            MVLogger.Log(
                $"SwapAvatarOutfitv05 on '{Object.Name}': spawning '{outfit.ID}' threw, reverting to undressed: {error}", LogClassification.Error);
            return false;
        }
        _worn.SetParent(Object.GetChild(AvatarBody.Meshes), keepWorld: false); // They vanish with the body.
        Object.GetChild(Body).ActiveSelf = false;
        CurrentOutfitID = outfit.ID;
        Fit(outfit);
        ApplyClothingStanceBlendshape(Avatar.CurrentClothingStanceType);
        Avatar.SortMeshes();
        MVLogger.Log($"SwapAvatarOutfitv05 on '{Object.Name}': applied '{outfit.ID}'.");
        return true;
    }
}
