using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Courses;
using Mirevo.Sessions.Customisations;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the units that somebody prepared for the learner.</summary>
public sealed class CustomisedUnitsSelectorHandler : SelectorHandler<CustomisedUnitsUI, int>
{
    private IReadOnlyList<Assignment> _assignments = [];

    private static ContentTracker Selection => ContentTracker.Current;

    protected override Task<bool> Populate()
    {
        _assignments = [.. Profile.UserSessionConfig.CustomisedUnitAssignments];
        Panel.Populate([.. _assignments.Select(Describe)]);
        Panel.CurrentPageNumber = Menu.Panels.GetPageNumber(Data.PageID);
        return Task.FromResult(true);
    }

    protected override void Update()
    {
        for (int i = 0; i < Panel.States.Count; i++)
        {
            if (Panel.States[i] is { } card && ScenarioManager.Instance!.GetUnitInfoByID(_assignments[i].GetContentId()!) is { } unit)
            {
                card.State = new(
                    UnitLoader.IsHere(unit) ? StatusUI.Status.Play : StatusUI.Status.Download,
                    card.State.Percentage,
                    Menu.Units.IsDownloading(unit) ? unit.DownloadPercentage : null,
                    IsFresh: Menu.Units.IsFresh(unit));
            }
        }
    }

    protected override void Choose(int choice) => Menu.Run(GoOn(_assignments[choice]));

    protected override void GoBack()
    {
        Selection.SelectedUnitID = Selection.SelectedCustomisationID = null;
        base.GoBack();
    }

    private static SmallDescription Describe(Assignment assignment)
    {
        var unit = ScenarioManager.Instance!.GetUnitInfoByID(assignment.GetContentId()!);
        var digest = CustomisationsStorage.Current.GetCustomisationDigest(assignment.GetCustomisationId()!);
        if (unit is null || digest is null)
            return new(new UnknownOffer().Describe().Title, "", null, 0, StatusUI.Status.Unknown);
        return new(
            TextUtils.AsLiteral(digest.Title()),
            TextUtils.AsLiteral(digest.CustomisationTemplateTitle()),
            unit.PreviewImagePath,
            Profile.ModuleProgression.Get(unit.ID, null, assignment.ID));
    }

    private async Task GoOn(Assignment assignment)
    {
        var unit = ScenarioManager.Instance!.GetUnitInfoByID(assignment.GetContentId()!)!;
        if (!await Menu.Units.Prepare(unit, assignment.GetCustomisationId()))
            return;
        new UnitOffer(unit, assignment).Select();
        Leave(Data.NextPanel);
    }
}
