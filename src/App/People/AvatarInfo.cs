using System.Globalization;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;

namespace Mirevo.People;

/// <summary>Somebody who can be in a scene. Model and pictures lie in content/people by the id.</summary>
public sealed record AvatarInfo
{
    private const int LastOfLegacy = 127;
    private const int FirstOfCurrent = 130;

    public required string ID { get; init; }

    /// <summary>Four digits, which tell the generation.</summary>
    public required string Index { get; init; }

    public required Gender Gender { get; init; }

    public required AgeGroup AgeGroup { get; init; }

    /// <summary>The first one is the primary one.</summary>
    public IReadOnlyList<BackgroundGroup> Background { get; init; } = [];

    public HairColour HairColour { get; init; }

    public required AvatarRigType RigType { get; init; }

    public AvatarRole AvatarRole { get; init; }

    /// <summary>Empty for none. It stays on, whatever else the person wears.</summary>
    public string CulturalHeadwearID { get; init; } = "";

    public IReadOnlyList<AvatarOutfitAssignment> DefaultOutfits { get; init; } = [];

    /// <summary>Learners can be this person.</summary>
    public bool CanBeUser { get; init; }

    /// <summary>Empty for the usual voice of the gender.</summary>
    public string VoiceProfile { get; init; } = "";

    /// <summary>Off while the person is not ready to be shown.</summary>
    public bool PartOfBuild { get; init; } = true;

    public AvatarVersion AvatarType => TryGetDefaultAvatarType(Index, out var type) ? type : AvatarVersion.Legacy;

    public AssetReference AvatarAddressableReference => new("people", $"{ID}.glb");

    /// <summary>Another body in other clothes, cut for this person.</summary>
    public AssetReference OutfitReference(string outfitID) => new("people", $"outfits/{ID}/{outfitID}.glb");

    /// <summary>The face, for choosing and for messages.</summary>
    public string CloseupImage => Picture("face");

    public string CloseupImageSmile => Picture("smile");

    /// <summary>The layers of the whole person, which clothes lie on.</summary>
    public string UiBodyImage => Picture("body");

    public string UiHeadImage => Picture("head");

    /// <summary>The same layers with room for a hat; null for those whose own headwear fills it.</summary>
    public string? UiBodyWearHatImage => CanHaveWearHatUiImages() ? Picture("body_hat") : null;

    public string? UiHeadWearHatImage => CanHaveWearHatUiImages() ? Picture("head_hat") : null;

    /// <returns>False for the few numbers between the generations, and for what is no number.</returns>
    public static bool TryGetDefaultAvatarType(string index, out AvatarVersion type)
    {
        bool isNumber = int.TryParse(index, CultureInfo.InvariantCulture, out int number);
        type = number >= FirstOfCurrent ? AvatarVersion.V05 : AvatarVersion.Legacy;
        return isNumber && number is <= LastOfLegacy or >= FirstOfCurrent;
    }

    public BackgroundGroup GetPrimaryBackground() => Background.Count > 0 ? Background[0] : BackgroundGroup.Other;

    public bool IsV05Avatar() => AvatarType == AvatarVersion.V05;

    /// <summary>Clothes for a set such as "Business"; for "Casual" anything is better than nothing.</summary>
    public string? GetDefaultOutfitID(string baseSet)
    {
        string? outfit = DefaultOutfits.FirstOrDefault(one => one.BaseSet == baseSet)?.OutfitID;
        return outfit ?? (baseSet == OutfitBank_v05.CasualSet ? DefaultOutfits.FirstOrDefault()?.OutfitID : null);
    }

    /// <summary>An outfit on its own, in this person's size.</summary>
    public string OutfitImage(string outfitID) => Picture(outfitID);

    /// <summary>The layer that puts it on this person, without its hat.</summary>
    public string WornImage(string outfitID) => Picture($"{outfitID}_worn");

    /// <summary>The layer of an outfit's hat.</summary>
    public string HeadwearImage(string outfitID) => Picture($"{outfitID}_hat");

    private bool CanHaveWearHatUiImages() =>
        IsV05Avatar() && CulturalHeadwear.Normalize(CulturalHeadwearID) == "" && AvatarRole != AvatarRole.Unset;

    private string Picture(string name) => ContentFolder.PathOf($"people/pictures/{ID}/{name}.webp");
}

/// <summary>What an avatar wears when a set of clothes is asked for.</summary>
public sealed record AvatarOutfitAssignment(string BaseSet, string OutfitID);
