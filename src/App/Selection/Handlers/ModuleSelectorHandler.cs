using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the modules of a series, or all of them. The first pick fetches a unit, and the next one goes on with it.</summary>
public sealed class ModuleSelectorHandler : SelectorHandler<ModuleSelectionUI, UnitChoice>
{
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
        Panel.CurrentPageNumber = Menu.Panels.GetPageNumber(Data.PageID);
        ShowStates(); // Before the learner sees the cards.
        return Task.FromResult(true);
    }

    protected override void Update() => ShowStates();

    private void ShowStates()
    {
        for (int i = 0; i < _offers.Count; i++)
        {
            var unit = _offers[i].Unit;
            (float Share, bool IsLoading) now = (unit.DownloadPercentage, Menu.Units.IsDownloading(unit));
            if (now == _shown[i])
                continue;
            _shown[i] = now;
            Panel.ModuleItems[i].State = _offers[i].GetState() with
            {
                Downloaded = now.IsLoading ? now.Share : null,
                IsFresh = Menu.Units.IsFresh(unit),
            };
        }
    }

    protected override void Choose(UnitChoice choice) => Menu.Run(GoOn(_offers[choice.Number], choice.IsRestart));

    protected override void GoBack()
    {
        ContentTracker.Current.SelectedUnitID = null;
        base.GoBack();
    }

    private static Task<bool> AgreesToRestart()
    {
        const string Terms = "dialog/restartSimulation";
        return Confirmation.Ask(SystemUIManager.UIType.FitText, $"{Terms}/header", $"{Terms}/text", "BACK", $"{Terms}/button");
    }

    private async Task GoOn(UnitOffer offer, bool isRestart)
    {
        if (isRestart && !await AgreesToRestart())
            return;
        if (!await Menu.Units.HandleScenarioAssetsLoad(offer.Unit))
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
