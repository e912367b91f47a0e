using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Downloads;
using Mirevo.People;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Packs;

/// <summary>Fetches the content of units from the backend.</summary>
internal sealed class UnitDownloads(ContentPacks packs, BackendPacks source)
{
    /// <summary>With a unit's id behind it: a preference that tells that the unit was here once.</summary>
    private const string Marker = "DLC_";

    /// <summary>Asks the backend what there is. Without an answer, what is here already can be played.</summary>
    public async Task<bool> LoadCatalogAsync()
    {
        MVLogger.Log("Updating catalog");
        source.ConnectTo(NetworkConnections.EndPoint(NetworkConnections.Service.Mirevo));
        bool isThere = await packs.RefreshAsync();
        MVLogger.Log("Updating catalog Complete");
        return isThere;
    }

    /// <returns>Passed if something has to be downloaded.</returns>
    public AddressableStatus CheckDownloadUnitAndDependencies(UnitInfo unit)
    {
        unit.Downloaded = Preferences.HasKey(Marker + unit.ID) && packs.IsHere(unit.ID);
        bool isNeeded = packs.DownloadSizeOf([unit.ScenarioAddressable, .. ScenesOf(unit), .. AvatarsOf(unit)]) != 0;
        unit.ScenarioDownloadPercentage = unit.SceneDownloadPercentage = unit.AvatarDownloadPercentage = isNeeded ? 0 : 1;
        return new(isNeeded ? "Download needed" : "Download not needed", isNeeded);
    }

    /// <summary>Fetches a unit and the onboarding that may have to run before it.</summary>
    public async Task<AddressableStatus> DownloadForPlayAsync(UnitInfo unit)
    {
        var status = await DownloadScenarioAndDependenciesAsync(unit);
        return status.Passed && ScenarioManager.Instance?.Onboarding.FindPendingFor(unit) is { } onboarding
            ? await DownloadScenarioAndDependenciesAsync(onboarding)
            : status;
    }

    public async Task<AddressableStatus> DownloadScenarioAndDependenciesAsync(UnitInfo unit)
    {
        if (!await DownloadAsync([unit.ScenarioAddressable], share => unit.ScenarioDownloadPercentage = share))
            return new("Scenario failed to download", false);
        MVLogger.Log($"Download complete of scenario: {unit.ID}");
        if (!await DownloadAsync(ScenesOf(unit), share => unit.SceneDownloadPercentage = share))
            return new("Scenes failed to download", false);
        MVLogger.Log("All scenes downloaded");
        if (!await DownloadAsync(AvatarsOf(unit), share => unit.AvatarDownloadPercentage = share))
            return new("Avatars failed to download", false);
        MVLogger.Log("All Avatars downloaded");
        Preferences.SetString(Marker + unit.ID, "loaded");
        Preferences.Save();
        unit.Downloaded = true;
        return new("Complete", true);
    }

    /// <summary>Fetches one of the people whom a customisation chooses.</summary>
    public async Task<AddressableStatus> DownloadAvatarsBasicAsync(string avatarBankID)
    {
        if (AvatarBank.Current.FindAvatarInfoByID(avatarBankID) is not { } info)
            return new($"ERROR: {avatarBankID} NOT FOUND in the avatar bank", false);
        return await DownloadAsync([info.AvatarAddressableReference], static _ => { })
            ? new("complete", true)
            : new("Avatars failed to download", false);
    }

    /// <summary>Fetches a room that a customisation chooses.</summary>
    public async Task<AddressableStatus> DownloadSceneBasicAsync(AssetReference scene)
    {
        if (!scene.IsValid)
            return new("The room is not in the environment bank", false);
        return await DownloadAsync([scene], static _ => { })
            ? new("complete", true)
            : new("Scenes failed to download", false);
    }

    /// <summary>It has to be fetched again.</summary>
    public static void Forget(UnitInfo unit)
    {
        unit.ResetDownloadStatus();
        unit.Downloaded = false;
        Preferences.DeleteKey(Marker + unit.ID);
        Preferences.Save();
    }

    // Customisations choose the scenes and people of such units, which fetch them when they are staged.
    private static bool StagesLater(UnitInfo unit) => unit.UsesDynamicStaging && !unit.UsesLegacyStaging;

    private static AssetReference[] ScenesOf(UnitInfo unit) => StagesLater(unit) ? [] : unit.Scenes;

    private static AssetReference[] AvatarsOf(UnitInfo unit) =>
        StagesLater(unit) ? [] : AvatarBank.Current.GetAvatarReferencesFromStrings(unit.CastAvatars);

    /// <param name="report">Told the share that is here, 0 to 1, in each frame.</param>
    private async Task<bool> DownloadAsync(AssetReference[] references, Action<float> report)
    {
        for (int i = 0; i < references.Length; i++)
        {
            var download = packs.Download(references[i]);
            while (!download.Completion.IsCompleted)
            {
                report((i + download.Fraction) / references.Length);
                await MVAsyncUtilities.Delay(1);
            }
            if (download.Status != DownloadStatus.Succeeded)
            {
                report(0);
                return false;
            }
        }
        report(1);
        return true;
    }
}
