using Mirevo.Selection.Panels;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the exercises for the skills that the learner wants to train.</summary>
public sealed class ExerciseSelectorHandler : UnitSelectorHandler<ExerciseSelectionUI>
{
    private const string Terms = "dialog/content/exercises";

    protected override Task<bool> Populate()
    {
        Panel.AddFilterButton(Selection.ExerciseFilters.Count > 0, OpenFilters);
        return base.Populate();
    }

    protected override IReadOnlyList<IOffer?> FindOffers() => Find();

    protected override (string Title, string Description) GetHeading() => (
        Localisation.GetText($"{Terms}/title"),
        Localisation.GetText(Offers.Count > 0 ? $"{Terms}/description" : $"{Terms}/nothingFound"));

    protected override void GoBack()
    {
        Selection.ExerciseFilters = [];
        base.GoBack();
    }

    private static IReadOnlyList<UnitOffer> Find() =>
        UnitOffers.GetUnits(UnitType.Exercise, checkLocked: false, Selection.ExerciseFilters);

    private void OpenFilters() => Panel.Hide(() =>
    {
        var filters = this.AddChild<SkillFilterUI>();
        filters.Populate(Selection.ExerciseFilters);
        filters.OnCleared(static () => Selection.ExerciseFilters = []);
        filters.OnSelection(skills =>
        {
            Selection.ExerciseFilters = [.. skills];
            filters.Hide(ShowAgain);
        });
        filters.OnCancel(() => filters.Hide(ShowAgain));
        filters.Show();
    });

    /// <summary>With what the filters let through, from the first exercise on that is still to be done.</summary>
    private void ShowAgain() => Close(() =>
    {
        Menu.Panels.ForgetPageNumber(Data.PageID);
        Menu.RequestPanel(PanelType.Exercises, Data.PreviousPanel);
    });
}
