using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;

namespace Mirevo.Sessions.Packs;

/// <summary>Where people and their clothes lie, by the ids that casts and customisations use.</summary>
internal static class CastFiles
{
    public static AssetReference Avatar(string id) => new("people", $"{id.ToLowerInvariant()}.glb");

    public static bool HasAvatar(string? id) => !string.IsNullOrWhiteSpace(id) && IsThere(Avatar(id));

    public static bool HasOutfit(string avatarID, string outfitID) =>
        IsThere(new("people", $"outfits/{avatarID.ToLowerInvariant()}/{outfitID}.glb"));

    private static bool IsThere(AssetReference reference) =>
        File.Exists(ContentFolder.PathOf($"{reference.Pack}/{reference.Path}"));
}
