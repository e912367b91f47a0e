using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Packs;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Packs;

/// <summary>Brings the content of units to this computer and into memory. <see cref="UnitInfo"/> shows how far it is.</summary>
public sealed class AddressablesManager(ContentPacks packs, BackendPacks source)
{
    private readonly UnitDownloads _downloads = new(packs, source);

    /// <summary>By the ids of the avatars. They are kept in memory for as long as they stand here.</summary>
    private readonly Dictionary<string, Model> _cast = [];

    /// <summary>The people of an audience, in the same way.</summary>
    private readonly Dictionary<string, Model> _audience = [];

    private (string ID, Model Model)? _userAvatar;

    public static AddressablesManager Current => World.Current.Services.Get<AddressablesManager>();

    /// <inheritdoc cref="UnitDownloads.LoadCatalogAsync"/>
    public Task<bool> LoadCatalogAsync() => _downloads.LoadCatalogAsync();

    /// <inheritdoc cref="UnitDownloads.CheckDownloadUnitAndDependencies"/>
    public AddressableStatus CheckDownloadUnitAndDependencies(UnitInfo unit) => _downloads.CheckDownloadUnitAndDependencies(unit);

    /// <inheritdoc cref="UnitDownloads.DownloadForPlayAsync"/>
    public Task<AddressableStatus> DownloadForPlayAsync(UnitInfo unit) => _downloads.DownloadForPlayAsync(unit);

    /// <inheritdoc cref="UnitDownloads.DownloadAvatarsBasicAsync"/>
    public Task<AddressableStatus> DownloadAvatarsBasicAsync(string avatarBankID) => _downloads.DownloadAvatarsBasicAsync(avatarBankID);

    /// <inheritdoc cref="UnitDownloads.DownloadSceneBasicAsync"/>
    public Task<AddressableStatus> DownloadSceneBasicAsync(AssetReference scene) => _downloads.DownloadSceneBasicAsync(scene);

    /// <summary>Fetches what is missing of a unit, if that can be had, and loads it.</summary>
    public async Task<bool> PrepareForPlayAsync(UnitInfo unit)
    {
        await LoadCatalogAsync();
        await DownloadForPlayAsync(unit); // Without a connection, what is here already will do.
        return (await LoadForPlayAsync(unit)).Passed;
    }

    /// <summary>Loads a unit and the onboarding that may have to run before it.</summary>
    public async Task<AddressableStatus> LoadForPlayAsync(UnitInfo unit)
    {
        var status = await LoadScenarioAndAvatarAsync(unit);
        return status.Passed && ScenarioManager.Instance?.Onboarding.FindPendingFor(unit) is { } onboarding
            ? await LoadScenarioAndAvatarAsync(onboarding)
            : status;
    }

    /// <summary>Loads a unit's scenario, always a new one, and its cast for the learner's language.</summary>
    public async Task<AddressableStatus> LoadScenarioAndAvatarAsync(UnitInfo unit)
    {
        MVLogger.Log($"Loading scenario: {unit.ID}");
        if (await LoadScenarioAsync(unit) is not { } scenario)
            return await FailAsync(unit, "Failed to load the scenario addressable") with { IsFaulty = true };
        scenario.ID = unit.ID;
        unit.Scenario = scenario;
        var cast = scenario.GetCastGroupForLanguage(AppSettings.CurrentLanguageCode)?.Cast ?? [];
        foreach (var member in cast.Where(static member => member.BankID != CastMember.UserTwin))
        {
            if (await LoadAvatarAsync(member.BankID) is { Passed: false } failure)
                return await FailAsync(unit, failure.Message);
        }
        if (unit.UsesLODAvatars && await LoadAudienceAsync(unit) is { Passed: false } missing)
            return await FailAsync(unit, missing.Message);
        return new($"Successfully loaded scenario: {unit.ID}", true);
    }

    /// <summary>Lets go of all units. A graph that still plays is not harmed.</summary>
    public void UnloadScenario()
    {
        foreach (var unit in ScenarioManager.Instance?.Manifest.Units ?? [])
            unit.Scenario = null;
        _cast.Clear();
        _audience.Clear();
    }

    /// <summary>Deletes all downloaded content from this computer.</summary>
    public async Task ClearCacheAsync()
    {
        UnloadScenario();
        await packs.ClearAllAsync();
        foreach (var unit in ScenarioManager.Instance?.Manifest.Units ?? [])
            UnitDownloads.Forget(unit);
        MVLogger.Log("The cache of downloaded content was cleared");
    }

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

    /// <summary>Somebody of an audience; null until they are loaded.</summary>
    public Model? FindLODAvatar(string id) => _audience.GetValueOrDefault(id);

    public async Task<AddressableStatus> LoadLODAvatarAsync(string id)
    {
        if (AvatarBank.Current.FindLODAvatarInfoByID(id) is not { } info)
            return new($"Could not find avatar with name: {id} in the bank", false);
        if (await LoadModelAsync(info.AvatarAddressableReference) is not { } model)
            return new($"Failed to load avatar: {id}", false);
        _audience[info.ID] = model;
        return new($"Successfully loaded avatar: {id}", true);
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

    /// <summary>As many different people as the machine has room for.</summary>
    private async Task<AddressableStatus> LoadAudienceAsync(UnitInfo unit)
    {
        var people = AvatarBank.Current.GetAudienceFor(UserProfileManager.Instance?.UserProfile.CurrentAvatar);
        people.Shuffle();
        foreach (var info in people.Take(AvatarBank.LODAvatarCountToLoad(unit.LodAvatarLoadingMinMax)))
        {
            if (await LoadLODAvatarAsync(info.ID) is { Passed: false } failure)
                return failure;
        }
        return new("The audience is loaded", true);
    }

    private async Task<Scenario?> LoadScenarioAsync(UnitInfo unit)
    {
        var load = packs.LoadNew<Scenario>(unit.ScenarioAddressable);
        await load.Completion;
        if (load.Asset is not { } scenario)
            return null;
        try
        {
            await Task.Run(() => scenario.Graph.Value); // Read now: afterwards it would hold up a frame.
            return scenario;
        }
        catch (ContentException error)
        {
            MVLogger.Error("Units", $"The graph of {unit.ID} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Content that does not load is fetched again the next time.</summary>
    private async Task<AddressableStatus> FailAsync(UnitInfo unit, string message)
    {
        UnloadScenario();
        await packs.ClearAsync(unit.ID);
        UnitDownloads.Forget(unit);
        return new(message, false);
    }
}
