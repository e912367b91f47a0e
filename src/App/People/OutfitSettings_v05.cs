namespace Mirevo.People;

/// <summary>What outfits have in common. Case does not count in the ids of profiles.</summary>
public sealed record OutfitSettings_v05
{
    public IReadOnlyList<HeadwearAccessoryProfile> HeadwearProfiles { get; init; } = [];

    public IReadOnlyList<ClothingFitProfile> ClothingFitProfiles { get; init; } = [];

    public IReadOnlyList<ClothingStanceProfile> ClothingStanceProfiles { get; init; } = [];

    public HeadwearAccessoryProfile? GetHeadwearProfile(string id) =>
        HeadwearProfiles.FirstOrDefault(profile => profile.ID.Equals(id, StringComparison.OrdinalIgnoreCase));

    public ClothingFitProfile? GetClothingFitProfile(string id) =>
        ClothingFitProfiles.FirstOrDefault(profile => profile.ID.Equals(id, StringComparison.OrdinalIgnoreCase));

    public ClothingStanceProfile? GetClothingStanceProfile(ClothingStanceType stance) => stance == ClothingStanceType.Unset
        ? null
        : ClothingStanceProfiles.FirstOrDefault(profile => profile.ClothingStanceType == stance);
}

/// <summary>The shape that a body takes under some clothes.</summary>
public sealed record ClothingFitProfile(string ID, string FitBlendshapeName);

/// <summary>The shape that clothes take on a body that sits, stands or lies.</summary>
public sealed record ClothingStanceProfile(ClothingStanceType ClothingStanceType, string BlendshapeName);
