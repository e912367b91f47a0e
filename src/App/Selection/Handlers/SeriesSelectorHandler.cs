using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the series that have modules for the learner.</summary>
public sealed class SeriesSelectorHandler : SelectorHandler<SeriesSelectionUI, int>
{
    private readonly List<string> _ids = [];

    private static ScenarioManager Units => ScenarioManager.Instance!;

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
            // A class gives modules, everybody else also has what belongs to them.
            var units = modules[0].Assignment is null ? Units.GetUnlockedUnitsInSeries(id).Select(static unit => new UnitOffer(unit)) : modules;
            cards.Add(new(title, count, modules[0].Unit.PreviewImagePath, CalculateSeriesPercentage(units)));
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

    /// <summary>0 to 100, rounded up. Onboarding units do not count.</summary>
    private static int CalculateSeriesPercentage(IEnumerable<UnitOffer> units) => (int)MathF.Ceiling(
        units.Where(static offer => !offer.Unit.IsOnboardingUnit).Average(static offer => offer.Percentage));
}
