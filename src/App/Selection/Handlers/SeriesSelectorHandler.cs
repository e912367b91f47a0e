using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the series that have modules for the learner.</summary>
public sealed class SeriesSelectorHandler : SelectorHandler<SeriesSelectionUI, int>
{
    private readonly List<string> _ids = [];

    private static ScenarioManager Units => ScenarioManager.Instance!;

    /// <summary>0 to 100, rounded up. Onboarding units do not count.</summary>
    public static int CalculateSeriesPercentage(string seriesID)
    {
        float[] progress = [.. Units.GetUnlockedUnitsInSeries(seriesID).Where(static unit => !unit.IsOnboardingUnit)
            .Select(static unit => Profile.ModuleProgression.Get(unit.ID, null, null))];
        return progress.Length == 0 ? 0 : (int)MathF.Ceiling(progress.Average());
    }

    protected override Task<bool> Populate()
    {
        var cards = new List<SeriesDescription>();
        foreach (string id in Units.GetAllSeriesIDs())
        {
            var modules = UnitOffers.GetModules(id).Where(static offer => !offer.Unit.IsOnboardingUnit).ToList();
            if (modules.Count == 0)
                continue;
            _ids.Add(id);
            string count = $"{modules.Count} {Localisation.GetText(modules.Count == 1 ? "module" : "modules")}";
            string title = Localisation.GetText($"manifest/{id}/title");
            cards.Add(new(title, count, modules[0].Unit.PreviewImagePath, CalculateSeriesPercentage(id)));
        }
        Panel.Populate(Localisation.GetText("dialog/content/series/title"), cards);
        Panel.CurrentPageNumber = Menu.GetPanelPageNumber(Data.PageID);
        return Task.FromResult(true);
    }

    protected override void Choose(int series)
    {
        ContentTracker.Current.SelectedSeriesID = _ids[series];
        Leave(Data.NextPanel);
    }

    protected override void GoBack()
    {
        ContentTracker.Current.SelectedSeriesID = null;
        base.GoBack();
    }
}
