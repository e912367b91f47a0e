namespace Mirevo.People;

/// <summary>A kind of hat that belongs to outfits.</summary>
public sealed record HeadwearAccessoryProfile
{
    public required string ID { get; init; }

    /// <summary>The shape of head and hair that makes room for it; empty if they need none.</summary>
    public string FitBlendshapeName { get; init; } = "";

    /// <summary>Who wears one of these leaves the hat off.</summary>
    public IReadOnlyList<string> IncompatibleCulturalHeadwearIDs { get; init; } = [];

    public bool IsCompatibleWithCulturalHeadwear(string? id)
    {
        string worn = CulturalHeadwear.Normalize(id);
        return worn == "" || !IncompatibleCulturalHeadwearIDs.Any(
            other => CulturalHeadwear.Normalize(other).Equals(worn, StringComparison.OrdinalIgnoreCase));
    }
}
