using Mirevo.Core.Content;
using Mirevo.Engine;

namespace Mirevo.Avatars;

/// <summary>All outfits: the file content/people/outfits.json. Every avatar of the right kind has its own cut of them.</summary>
public sealed class OutfitBank_v05(IReadOnlyList<OutfitEntry> outfits)
{
    public const string File = "people/outfits.json";

    /// <summary>Stands for every category.</summary>
    public const string AllCategory = "All";

    /// <summary>What people wear unless something else is asked for.</summary>
    public const string CasualSet = "Casual";

    public static OutfitBank_v05 Current => World.Current.Services.Get<OutfitBank_v05>();

    public IReadOnlyList<OutfitEntry> Outfits { get; } = outfits;

    public static OutfitBank_v05 Load() => new(ContentFile.Read<List<OutfitEntry>>(File));

    public static bool IsAllOrEmptyCategory(string? category) => category is null or "" or AllCategory;

    public OutfitEntry? GetByID(string? id) => Outfits.FirstOrDefault(outfit => outfit.ID == id);

    /// <summary>What the learner may choose from for an occasion.</summary>
    public IReadOnlyList<OutfitEntry> GetByRigAndCategory(AvatarRigType rig, string? category) =>
        [.. Outfits.Where(outfit => outfit.Fits(rig) && outfit.IsVisibleIn(category))];

    public bool DoesOutfitMatchCategory(string? outfitID, string? category) =>
        IsAllOrEmptyCategory(category) || GetByID(outfitID)?.IsVisibleIn(category) == true;
}
