/*
 * Runs the choice of a unit from the first list to the launch settings. TimelineCR shows the units
 * and then only waits for _isChosen, while the work happens in async methods that the page's
 * callbacks start. Picking a unit that is not here downloads it, and a further pick loads it. A
 * loaded unit goes straight to Choose, or by way of the checkpoints page if there is progress to
 * resume; that page can also lead back to the list.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.UI;

namespace Mirevo.Sessions.Choosing;

/// <summary>Lets the learner choose a unit and where it begins, fetches it and loads it.</summary>
public sealed class UnitListSequence : PageSequence
{
    private bool _isBusy;
    private bool _isChosen;

    private static AddressablesManager Packs => AddressablesManager.Current;

    private static ScenarioManager Units => ScenarioManager.Instance!;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.AppIsLaunching = false;
        ShowUnits();
        Refresh().Forget("Looking for units");
        yield return Wait.Until(() => _isChosen);
        yield return CloseCR();
    }

    /// <summary>Finds out which units are here, and which have to be fetched.</summary>
    private static async Task Refresh()
    {
        await Packs.LoadCatalogAsync();
        // Units with a running download are left out of the check.
        foreach (var unit in Units.GetAllUnits().Where(static unit => !unit.IsDownloading()))
            Packs.CheckDownloadUnitAndDependencies(unit);
    }

    private void ShowUnits() => Open(page => UnitsPage.Fill(page, Units.GetUnlockedUnits(), Pick));

    private void Pick(UnitInfo unit)
    {
        // A pick during a running load or download is dropped, not queued.
        if (!_isBusy)
            PickAsync(unit).Forget($"Choosing {unit.ID}");
    }

    private async Task PickAsync(UnitInfo unit)
    {
        _isBusy = true;
        try
        {
            await (unit.IsDownloaded() ? Load(unit) : Fetch(unit));
        }
        finally
        {
            // Also runs after an exception, as otherwise no later pick would be accepted.
            _isBusy = false;
        }
    }

    /// <summary>The next pick plays it.</summary>
    private static async Task Fetch(UnitInfo unit)
    {
        // The state may be out of date, so it is looked up again; if the unit proves to be here
        // already, nothing is downloaded and the next pick loads it.
        await Refresh();
        if (unit.IsDownloaded())
            return;
        var status = await Packs.DownloadForPlayAsync(unit);
        if (status.Passed)
            return;
        unit.ResetDownloadStatus();
        Report(status);
    }

    private static void Report(AddressableStatus status)
    {
        MVLogger.Log($"Failed to load scenario error: {status.Message}", LogClassification.Step);
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
            Localisation.GetText("unitList/failed/title"),
            Localisation.GetText("unitList/failed/text"),
            Localisation.GetText("unitList/failed/close")));
    }

    private async Task Load(UnitInfo unit)
    {
        var status = await Packs.LoadForPlayAsync(unit);
        if (!status.Passed)
        {
            Report(status);
            return;
        }
        // Reached only after loading has passed, as the lines below rely on unit.Scenario.
        var saved = Units.GetSession(new LocalSessionID(unit.ID, null, null));
        if (saved is { PassedCheckpoints.Count: > 0 } && unit.Scenario!.HasCheckpoints(ignoreNonMenuCheckpoints: true))
            ShowCheckpoints(unit, saved);
        else
            Choose(unit, checkpoint: null, saved);
    }

    private void ShowCheckpoints(UnitInfo unit, Session saved)
    {
        Units.LoadUnitLocalisations(unit.Scenario!);
        // At 99 percent restart stays null; at 100 it is offered if the unit allows it.
        bool canRestart = unit.CanRestartUnit && saved.PercentageComplete() >= 100;
        Action? restart = canRestart ? () => Choose(unit, null, saved, restart: true) : null;
        Open(page => CheckpointsPage.Fill(
            page, unit, unit.Scenario!, saved, checkpoint => Choose(unit, checkpoint, saved), ShowUnits, restart));
    }

    private void Choose(UnitInfo unit, CheckpointNode? checkpoint, Session? saved, bool restart = false)
    {
        // The reset clears SelectedUnitID too, so it has to come before the assignment. _isChosen
        // is set last, because it lets TimelineCR close the page and end the step.
        ContentTracker.Current.ResetSelections();
        ContentTracker.Current.SelectedUnitID = unit.ID;
        Units.SetLaunchSettings(unit, checkpoint, saved, restartUnit: restart);
        _isChosen = true;
    }
}
