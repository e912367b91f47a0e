namespace Mirevo.People;

/// <summary>Something to wear. Its files bear the id, in a folder for each avatar who can wear it.</summary>
public sealed record OutfitEntry
{
    public required string ID { get; init; }

    /// <summary>Who can wear it; everybody, unless it is set.</summary>
    public AvatarRigType RigType { get; init; }

    /// <summary>The occasions for which it is offered; without any, only code can put it on.</summary>
    public IReadOnlyList<string> VisibleInSets { get; init; } = [];

    /// <summary>The kind of hat that comes with it; empty for none.</summary>
    public string HeadwearProfileID { get; init; } = "";

    /// <summary>How the body makes room for it; empty if it need not.</summary>
    public string ClothingFitProfileID { get; init; } = "";

    public bool Fits(AvatarRigType rig) => RigType == AvatarRigType.Unset || RigType == rig;

    public bool IsVisibleIn(string? category) => OutfitBank_v05.IsAllOrEmptyCategory(category)
        ? VisibleInSets.Count > 0
        : VisibleInSets.Contains(category!);
}
