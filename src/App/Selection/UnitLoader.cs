using Mirevo.Menus.Hub;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;
using Mirevo.UI;

namespace Mirevo.Selection;

/// <summary>Gets the chosen unit onto this computer and into memory.</summary>
/// <param name="menu">The learner hears of failures only while it is there.</param>
public sealed class UnitLoader(Component menu)
{
    /// <summary>Milliseconds for which a card shows that its unit comes, however fast that goes.</summary>
    private const int ShortestDownload = 2000;

    private readonly HashSet<UnitInfo> _onTheirWay = [];
    private readonly HashSet<UnitInfo> _fresh = [];
    private readonly HashSet<UnitInfo> _fineInOtherLanguage = [];
    private bool _isLoading;

    private static ContentTracker Selection => ContentTracker.Current;

    private static AddressablesManager Packs => AddressablesManager.Current;

    /// <summary>It may have been on its way since an earlier menu.</summary>
    public bool IsDownloading(UnitInfo unit) => _onTheirWay.Contains(unit) || unit.IsDownloading();

    /// <summary>Nobody has to fetch it first. What comes with the program gets to its place on the way.</summary>
    public static bool IsHere(UnitInfo unit) => IsComplete(unit) || AppSettings.Features.HasLocalBackend;

    /// <summary>It is on this computer with the introduction that this learner has to play before it.</summary>
    public static bool IsComplete(UnitInfo unit) =>
        unit.IsDownloaded() && ScenarioManager.Instance!.Onboarding.FindPendingFor(unit)?.IsDownloaded() != false;

    /// <summary>It has come since the menu opened, and not been chosen again.</summary>
    public bool IsFresh(UnitInfo unit) => _fresh.Contains(unit);

    /// <summary>As <see cref="HandleScenarioAssetsLoad"/>, and fetches what its teacher has changed in it.</summary>
    /// <param name="customisationID">Null or empty for the unit as it is.</param>
    public async Task<bool> Prepare(UnitInfo unit, string? customisationID)
    {
        if (!await HandleScenarioAssetsLoad(unit))
            return false;
        CustomisationsStorage.Current.Clear();
        if (string.IsNullOrEmpty(customisationID) || await FetchCustomisation(customisationID))
            return true;
        LetGoOfUnit();
        return false;
    }

    /// <summary>The menu needs to know what learners wear in it. They hear of failures.</summary>
    public static async Task<bool> FetchCustomisation(string id)
    {
        SetLoadingScreen(true);
        try
        {
            return await CustomisationsStorage.Current.FetchCustomisationData(id, Localisation.Language);
        }
        finally
        {
            SetLoadingScreen(false);
        }
    }

    /// <summary>Fetches a unit, or loads one that is here already. The learner hears of failures.</summary>
    /// <returns>True if it is loaded, so that the menu can go on.</returns>
    public async Task<bool> HandleScenarioAssetsLoad(UnitInfo unit)
    {
        if (_isLoading || IsDownloading(unit) || !await AgreesToLanguage(unit))
            return false;
        if (IsComplete(unit))
            return await Load(unit);
        if (IsHere(unit))
            return await Install(unit) && await Load(unit);
        await Download(unit);
        return false;
    }

    /// <summary>Finds out which units are here, and which have to be fetched.</summary>
    public static async Task CheckForDownloadedContent()
    {
        await Packs.LoadCatalogAsync();
        foreach (var unit in ScenarioManager.Instance!.GetAllUnits().Where(static unit => !unit.IsDownloading()))
            Packs.CheckDownloadUnitAndDependencies(unit);
    }

    /// <summary>The learner thought better of it.</summary>
    public static void LetGoOfUnit()
    {
        ScenarioManager.Instance!.UnloadCurrentSession();
        ScenarioManager.Instance.UnloadModuleLocalisations(null);
        Packs.UnloadScenario();
        (Selection.SelectedCheckpoint, Selection.RestartUnit) = (null, false);
        UnitLanguage.Restore();
    }

    private static void ReportFailure(AddressableStatus status)
    {
        MVLogger.Log($"Failed to load scenario error: {status.Message}", LogClassification.Step);
        string trouble = status.IsFaulty ? "faultyScenario" : "troubleLoadingScenario";
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
            "", Localisation.GetText($"dialog/{trouble}/text"), Localisation.GetText("OK")));
    }

    /// <summary>Asked once for each unit, before anything is fetched.</summary>
    private async Task<bool> AgreesToLanguage(UnitInfo unit)
    {
        if (!UnitLanguage.NeedsWarning(unit) || _fineInOtherLanguage.Contains(unit))
            return true;
        var (title, text) = UnitLanguage.IsEnglish(unit) ? ("WARNING", "languageNotSupported") : ("otherLanguage/title", "otherLanguage/text");
        return await Confirmation.Ask(SystemUIManager.UIType.Standard, title, text, "CANCEL", "CONTINUE")
            && _fineInOtherLanguage.Add(unit);
    }

    public async Task Download(UnitInfo unit)
    {
        _onTheirWay.Add(unit);
        var shortest = MVAsyncUtilities.Delay(ShortestDownload);
        await CheckForDownloadedContent(); // There may be a connection now, or a newer version.
        var status = await Packs.DownloadForPlayAsync(unit);
        await shortest;
        _onTheirWay.Remove(unit);
        if (status.Passed)
        {
            _fresh.Add(unit);
            return;
        }
        unit.ResetDownloadStatus();
        if (menu.Exists()) // Whoever plays something by now is left alone.
            ReportFailure(status);
    }

    private async Task<bool> Install(UnitInfo unit)
    {
        _isLoading = true;
        SetLoadingScreen(true);
        await Packs.LoadCatalogAsync(); // Fast learners choose before the menu knows what there is.
        var status = await Packs.DownloadForPlayAsync(unit);
        SetLoadingScreen(false);
        _isLoading = false;
        if (!status.Passed)
            ReportFailure(status);
        return status.Passed;
    }

    private async Task<bool> Load(UnitInfo unit)
    {
        _fresh.Remove(unit);
        UnitLanguage.SwitchFor(unit);
        var status = await LoadBehindScreen(unit);
        if (status.Passed)
        {
            Selection.CurrentUnitInfo = unit;
            return true;
        }
        UnitLanguage.Restore();
        ReportFailure(status);
        return false;
    }

    private async Task<AddressableStatus> LoadBehindScreen(UnitInfo unit)
    {
        _isLoading = true;
        SetLoadingScreen(true);
        try
        {
            var progress = UserProfileManager.Instance!.CatchUpQuickly(); // It may have been played on another computer meanwhile.
            var status = await Packs.LoadForPlayAsync(unit);
            await progress;
            if (status.Passed)
                return status;
            // Perhaps only its copy on this computer is damaged, or that of its introduction.
            status = await Packs.DownloadForPlayAsync(unit);
            return status.Passed ? await Packs.LoadForPlayAsync(unit) : status;
        }
        finally
        {
            SetLoadingScreen(false);
            _isLoading = false;
        }
    }

    /// <summary>Nothing can be chosen while it is on.</summary>
    public static void SetLoadingScreen(bool state)
    {
        ApplicationUI.Instance?.AllowUIMenus = !state;
        if (state)
            SystemUIManager.ShowLoading();
        else
            SystemUIManager.HideLoading();
    }
}
