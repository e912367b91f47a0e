using Mirevo.Engine.Timing;
using Mirevo.Selection.Panels;
using Mirevo.UI;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the modules of a series, or all of them. The first pick fetches a unit, and the next one goes on with it.</summary>
public sealed class ModuleSelectorHandler : SelectorHandler<ModuleSelectionUI, UnitChoice>
{
    private const int Restart = 1;

    private IReadOnlyList<UnitOffer> _offers = [];
    private (float Share, bool IsLoading)[] _shown = [];

    protected override Task<bool> Populate()
    {
        _offers = UnitOffers.GetModules(Data.SeriesID);
        _shown = [.. _offers.Select(static _ => (-1f, false))];
        Panel.Populate(
            UnitOffers.GetTitle(Data.SeriesID),
            UnitOffers.GetDescription(_offers.Count),
            [.. _offers.Select(static offer => offer.Describe())]);
        Panel.CurrentPageNumber = Menu.GetPanelPageNumber(Data.PageID);
        return Task.FromResult(true);
    }

    protected override void Update()
    {
        for (int i = 0; i < _offers.Count; i++)
        {
            var unit = _offers[i].Unit;
            var now = (unit.DownloadPercentage, Menu.IsDownloading(unit));
            if (now == _shown[i])
                continue;
            _shown[i] = now;
            Panel.ModuleItems[i].State = _offers[i].GetState() with
            {
                Downloaded = now.Item2 ? now.DownloadPercentage : null,
                IsFresh = Menu.IsFresh(unit),
            };
        }
    }

    protected override void Choose(UnitChoice choice)
    {
        var offer = _offers[choice.Number];
        if (!choice.IsRestart)
        {
            GoOn(offer, isRestart: false).Forget($"Choosing {offer.Unit.ID}");
            return;
        }
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
            Localisation.GetText("dialog/restartSimulation/header"),
            Localisation.GetText("dialog/restartSimulation/text"),
            Localisation.GetText("BACK"),
            Localisation.GetText("dialog/restartSimulation/button")), callback: answer =>
        {
            if (answer == Restart)
                GoOn(offer, isRestart: true).Forget($"Restarting {offer.Unit.ID}");
        });
    }

    protected override void GoBack()
    {
        ContentTracker.Current.SelectedUnitID = null;
        base.GoBack();
    }

    private async Task GoOn(UnitOffer offer, bool isRestart)
    {
        if (!await Menu.HandleScenarioAssetsLoad(offer.Unit))
            return;
        var selection = ContentTracker.Current;
        selection.SelectedUnitID = offer.Unit.ID;
        selection.SelectedAssignmentID = offer.Assignment?.ID;
        selection.SelectedCustomisationID = offer.Assignment?.GetCustomisationId();
        selection.SelectedCourseID = selection.SelectedUniquePathwayUnitID = null;
        selection.RestartUnit = isRestart;
        Leave(Data.NextPanel);
    }
}
