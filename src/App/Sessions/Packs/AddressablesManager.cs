using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.Packs;

/// <summary>Brings the content of units to this computer and into memory. <see cref="UnitInfo"/> shows how far it is.</summary>
public sealed partial class AddressablesManager(ContentPacks packs, BackendPacks source)
{
    /// <summary>With a unit's id behind it: a preference that tells that the unit was here once.</summary>
    private const string Marker = "DLC_";

    public static AddressablesManager Current => World.Current.Services.Get<AddressablesManager>();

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
            return await FailAsync(unit, "Failed to load the scenario addressable");
        scenario.ID = unit.ID;
        unit.Scenario = scenario;
        var cast = scenario.GetCastGroupForLanguage(AppSettings.CurrentLanguageCode)?.Cast ?? [];
        foreach (var member in cast.Where(static member => member.BankID != CastMember.UserTwin))
        {
            if (await LoadAvatarAsync(member.BankID) is { Passed: false } failure)
                return await FailAsync(unit, failure.Message);
        }
        return new($"Successfully loaded scenario: {unit.ID}", true);
    }

    /// <summary>Lets go of all units. A graph that still plays is not harmed.</summary>
    public void UnloadScenario()
    {
        foreach (var unit in ScenarioManager.Instance?.Manifest.Units ?? [])
            unit.Scenario = null;
        _cast.Clear();
    }

    /// <summary>Deletes all downloaded content from this computer.</summary>
    public async Task ClearCacheAsync()
    {
        UnloadScenario();
        await packs.ClearAllAsync();
        foreach (var unit in ScenarioManager.Instance?.Manifest.Units ?? [])
            Forget(unit);
        MVLogger.Log("The cache of downloaded content was cleared");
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
        Forget(unit);
        return new(message, false);
    }

    private static void Forget(UnitInfo unit)
    {
        unit.ResetDownloadStatus();
        unit.Downloaded = false;
        Preferences.DeleteKey(Marker + unit.ID);
        Preferences.Save();
    }
}
