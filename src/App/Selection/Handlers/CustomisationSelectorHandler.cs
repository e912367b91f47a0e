using Mirevo.Backend.Client;
using Mirevo.Core.Errors;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Selection.Handlers;

/// <summary>Lets the learner choose the situation in which they play a simulator.</summary>
public sealed class CustomisationSelectorHandler : SelectorHandler<CustomisationSelectionUI, CustomisationDigest>
{
    private static ContentTracker Selection => ContentTracker.Current;

    private static CustomisationsStorage Storage => CustomisationsStorage.Current;

    /// <summary>The application was started for one customisation of this unit.</summary>
    private bool IsPreselected => Selection is { CustomisationPreselectedFromLaunchParam: true, SelectedCustomisationID.Length: > 0 }
        && Selection.SelectedUnitID == Data.SeriesID;

    protected override async Task<bool> Populate()
    {
        var unit = ScenarioManager.Instance!.GetUnitInfoByID(Data.SeriesID);
        Panel.SetUp(unit?.GetDisplayName() ?? "", () => Menu.Run(Refresh()));
        await Refresh();
        Panel.CurrentPageNumber = Menu.Panels.GetPageNumber(Data.PageID);
        return State == ActivityState.Running;
    }

    protected override void Choose(CustomisationDigest choice) => Menu.Run(GoOn(choice));

    protected override void GoBack()
    {
        Selection.SelectedUnitID = null;
        base.GoBack();
    }

    private async Task GoOn(CustomisationDigest choice)
    {
        if (!await UnitLoader.FetchCustomisation(choice.ID))
            return;
        Selection.SelectedCustomisationID = choice.ID;
        Leave(Data.NextPanel);
    }

    private async Task Refresh()
    {
        UnitLoader.SetLoadingScreen(true);
        bool isDone = await Fetch();
        bool isGone = !isDone && IsPreselected && await CustomisationsStorage.IsGone(Selection.SelectedCustomisationID!);
        UnitLoader.SetLoadingScreen(false);
        if (!this.Exists())
            return;
        if (isDone)
            Panel.Populate([.. Storage.CustomisationsDigestList.Where(one => !IsPreselected || one.ID == Selection.SelectedCustomisationID)]);
        else if (isGone)
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CUSTOMISATION_GONE, "", ForgetPreselected);
        else
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.UNIT_CUSTOMISATIONS_DOWNLOAD_FAIL, "", Menu.Restart);
    }

    /// <summary>Or the menu would lead back here for ever.</summary>
    private void ForgetPreselected()
    {
        (Selection.SelectedCustomisationID, Selection.CustomisationPreselectedFromLaunchParam) = (null, false);
        Menu.Restart();
    }

    private async Task<bool> Fetch()
    {
        try
        {
            return IsPreselected
                ? await Storage.FetchCustomisationsByIds([Selection.SelectedCustomisationID!])
                : await Storage.FetchCustomisationsForContent(Data.SeriesID);
        }
        catch (RequestFailure)
        {
            return false; // They are for a newer application.
        }
    }
}
