using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Sessions.Packs;
using Mirevo.Sessions.Saving;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Choosing;

/// <summary>Lets the learner choose a unit and where it begins, fetches it and loads it.</summary>
public sealed class UnitListSequence : Sequence
{
    private Group? _page;
    private bool _isBusy;
    private bool _isChosen;

    private static AddressablesManager Packs => AddressablesManager.Current;

    private static ScenarioManager Units => ScenarioManager.Instance!;

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.AppIsLaunching = false;
        Object.Add<Background>().Fill().Surface = Surface.Veil;
        ShowUnits();
        Refresh().Forget("Looking for units");
        yield return Wait.Until(() => _isChosen);
        yield return Fade(1, 0, Motion.Leave);
    }

    /// <summary>Finds out which units are here, and which have to be fetched.</summary>
    private static async Task Refresh()
    {
        await Packs.LoadCatalogAsync();
        foreach (var unit in Units.GetAllUnits().Where(static unit => !unit.IsDownloading()))
            Packs.CheckDownloadUnitAndDependencies(unit);
    }

    private void ShowUnits() => Open(page => UnitsPage.Fill(page, Units.GetUnlockedUnits(), Pick));

    private void Pick(UnitInfo unit)
    {
        if (!_isBusy)
            PickAsync(unit).Forget($"Choosing {unit.ID}");
    }

    private async Task PickAsync(UnitInfo unit)
    {
        _isBusy = true;
        if (unit.IsDownloaded())
            await Load(unit);
        else
            await Fetch(unit);
        _isBusy = false;
    }

    /// <summary>The next pick plays it.</summary>
    private static async Task Fetch(UnitInfo unit)
    {
        await Refresh();
        if (!unit.IsDownloaded() && !(await Packs.DownloadForPlayAsync(unit)).Passed)
            unit.ResetDownloadStatus();
    }

    private async Task Load(UnitInfo unit)
    {
        var status = await Packs.LoadForPlayAsync(unit);
        if (!status.Passed)
        {
            MVLogger.Log($"Failed to load scenario error: {status.Message}", LogClassification.Step);
            return;
        }
        var saved = Units.GetSession(new LocalSessionID(unit.ID, null, null));
        if (saved is { PassedCheckpoints.Count: > 0 } && unit.Scenario!.HasCheckpoints(ignoreNonMenuCheckpoints: true))
            ShowCheckpoints(unit, saved);
        else
            Choose(unit, checkpoint: null, saved, restart: false);
    }

    private void ShowCheckpoints(UnitInfo unit, Session saved)
    {
        Units.LoadUnitLocalisations(unit.Scenario!);
        Open(page => CheckpointsPage.Fill(
            page, unit, saved, (checkpoint, restart) => Choose(unit, checkpoint, saved, restart), ShowUnits));
    }

    private void Choose(UnitInfo unit, CheckpointNode? checkpoint, Session? saved, bool restart)
    {
        ContentTracker.Current.ResetSelections();
        ContentTracker.Current.SelectedUnitID = unit.ID;
        Units.SetLaunchSettings(unit, checkpoint, saved, restartUnit: restart);
        _isChosen = true;
    }

    private void Open(Action<Group> fill)
    {
        _page?.Object.Destroy();
        _page = this.AddChild<Group>().Fill();
        fill(_page);
        Fade(0, 1, Motion.Appear);
    }

    private Tween<float> Fade(float from, float to, float seconds)
    {
        var page = _page!;
        return Tween.Float(from, to, seconds, share => page.Opacity = share).Unscaled().For(page);
    }
}
