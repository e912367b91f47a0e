using Mirevo.People.Moves;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.People;

namespace Mirevo.Sessions.Packs;

/// <content>The people of a unit, and the learner's own body, which outlasts units.</content>
public sealed partial class AddressablesManager
{
    /// <summary>By the ids of the avatars. They are kept in memory for as long as they stand here.</summary>
    private readonly Dictionary<string, Model> _cast = [];

    private (string ID, Model Model)? _userAvatar;

    /// <summary>Null until it is loaded.</summary>
    public Model? FindAvatar(string id) => _userAvatar is { } user && user.ID == id ? user.Model : _cast.GetValueOrDefault(id);

    /// <param name="user">Loads it as the learner's own body. The one before goes only if all goes well.</param>
    public async Task<AddressableStatus> LoadAvatarAsync(string avatarName, bool user = false)
    {
        if (AvatarBank.Current.FindAvatarInfoByID(avatarName) is not { } info)
            return new($"Could not find avatar with name: {avatarName} in the bank", false);
        if (await LoadModelAsync(info.AvatarAddressableReference) is not { } model)
            return new($"Failed to load avatar: {avatarName}", false);
        await SharedAnimations.Current.EnsureFallbackAnimationSetsLoadedAsync();
        if (user)
            _userAvatar = (info.ID, model);
        else
            _cast[info.ID] = model;
        return new($"Successfully loaded avatar: {avatarName}", true);
    }

    public void UnloadUserAvatar() => _userAvatar = null;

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
