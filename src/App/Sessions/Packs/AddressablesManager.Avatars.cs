using Mirevo.Avatars;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;

namespace Mirevo.Sessions.Packs;

/// <content>The people of a unit, and the learner's own body, which outlasts units.</content>
public sealed partial class AddressablesManager
{
    /// <summary>Kept in memory for as long as they stand here.</summary>
    private readonly List<Model> _cast = [];

    /// <summary>The learner's own body; null until it is loaded.</summary>
    public Model? UserAvatar { get; private set; }

    /// <param name="user">Loads it as the learner's own body. The one before goes only if all goes well.</param>
    public async Task<AddressableStatus> LoadAvatarAsync(string avatarName, bool user = false)
    {
        if (AvatarBank.Current.FindAvatarInfoByID(avatarName) is not { } info)
            return new($"Could not find avatar with name: {avatarName} in the bank", false);
        if (await LoadModelAsync(info.AvatarAddressableReference) is not { } model)
            return new($"Failed to load avatar: {avatarName}", false);
        if (user)
            UserAvatar = model;
        else
            _cast.Add(model);
        return new($"Successfully loaded avatar: {avatarName}", true);
    }

    public void UnloadUserAvatar() => UserAvatar = null;

    /// <summary>Clothes cut for an avatar; null if they cannot be loaded.</summary>
    public async Task<Model?> LoadOutfitAsync(AvatarInfo wearer, string outfitID) =>
        OutfitBank_v05.Current.GetByID(outfitID) is null ? null : await LoadModelAsync(wearer.OutfitReference(outfitID));

    /// <summary>A room or a thing; null if it cannot be loaded.</summary>
    public async Task<Model?> LoadModelAsync(AssetReference reference)
    {
        var load = packs.Load<Model>(reference);
        await load.Completion;
        return load.Asset;
    }
}
