using Mirevo.Core.Content;
using Mirevo.Engine;

namespace Mirevo.People;

/// <summary>All outfits: the file content/people/outfits.json. Every avatar of the right kind has its own cut of them.</summary>
public sealed record OutfitBank_v05
{
    public const string File = "people/outfits.json";

    /// <summary>Stands for every category.</summary>
    public const string AllCategory = "All";

    /// <summary>What people wear unless something else is asked for.</summary>
    public const string CasualSet = "Casual";

    public static OutfitBank_v05 Current => World.Current.Services.Get<OutfitBank_v05>();

    public OutfitSettings_v05 OutfitSettings { get; init; } = new();

    public required IReadOnlyList<OutfitEntry> Outfits { get; init; }

    public static OutfitBank_v05 Load() => ContentFile.Read<OutfitBank_v05>(File);

    public static bool IsAllOrEmptyCategory(string? category) => category is null or "" or AllCategory;

    public OutfitEntry? GetByID(string? id) => Outfits.FirstOrDefault(outfit => outfit.ID == id);

    /// <summary>What a kind of body can wear for an occasion.</summary>
    public IReadOnlyList<OutfitEntry> GetByRigAndCategory(AvatarRigType rig, string? category) =>
        [.. Outfits.Where(outfit => outfit.Fits(rig) && outfit.IsVisibleIn(category))];

    public bool DoesOutfitMatchCategory(string? outfitID, string? category) =>
        IsAllOrEmptyCategory(category) || GetByID(outfitID)?.IsVisibleIn(category) == true;

    /// <summary>The outfit has a hat, and the wearer puts it on.</summary>
    public bool IsHeadwearWorn(OutfitEntry outfit, AvatarInfo wearer) =>
        OutfitSettings.GetHeadwearProfile(outfit.HeadwearProfileID)?.IsCompatibleWithCulturalHeadwear(wearer.CulturalHeadwearID) == true;

    /// <summary>The layers that make up a picture of somebody in an outfit, from the lowest to the topmost.</summary>
    public string[] GetPreviewImages(AvatarInfo wearer, OutfitEntry? outfit)
    {
        if (outfit is null)
            return [wearer.UiBodyImage, wearer.UiHeadImage];
        string clothes = wearer.WornImage(outfit.ID);
        if (!IsHeadwearWorn(outfit, wearer))
            return [wearer.UiBodyImage, wearer.UiHeadImage, clothes];
        string body = wearer.UiBodyWearHatImage ?? wearer.UiBodyImage;
        string head = wearer.UiHeadWearHatImage ?? wearer.UiHeadImage;
        return [body, head, clothes, wearer.HeadwearImage(outfit.ID)];
    }
}
