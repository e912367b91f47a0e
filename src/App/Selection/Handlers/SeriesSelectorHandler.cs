using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers the series that have modules for the learner, and all modules together if some belong to none.</summary>
public sealed class SeriesSelectorHandler : SelectorHandler<SeriesSelectionUI, int>
{
    /// <summary>In place of a series.</summary>
    private const string AllModules = "";

    private readonly List<string> _ids = [];

    private static ScenarioManager Units => ScenarioManager.Instance!;

    protected override Task<bool> Populate()
    {
        var cards = new List<SmallDescription>();
        bool hasOthers = FindModules(AllModules).Exists(static offer => offer.Unit.SeriesID.Length == 0);
        foreach (string id in hasOthers ? [.. Units.GetAllSeriesIDs(), AllModules] : Units.GetAllSeriesIDs())
        {
            var modules = FindModules(id);
            if (modules.Count == 0)
                continue;
            _ids.Add(id);
            string count = $"{modules.Count} {Localisation.GetText(modules.Count == 1 ? "module" : "modules")}";
            string title = Localisation.GetText($"manifest/{(id == AllModules ? "default" : id)}/title");
            cards.Add(new(title, count, modules[0].Unit.PreviewImagePath, CalculateSeriesPercentage(id, modules)));
        }
        Panel.Populate(Localisation.GetText("dialog/content/series/title"), cards);
        Panel.CurrentPageNumber = Menu.Panels.GetPageNumber(Data.PageID);
        return Task.FromResult(true);
    }

    protected override void Choose(int series)
    {
        ContentTracker.Current.SelectedSeriesID = _ids[series];
        if (_ids[series] == AllModules)
            Leave(PanelType.ModulesFlat, PanelType.Series);
        else
            Leave(Data.NextPanel);
    }

    protected override void GoBack()
    {
        ContentTracker.Current.SelectedSeriesID = null;
        base.GoBack();
    }

    private static List<UnitOffer> FindModules(string seriesID) =>
        [.. UnitOffers.GetModules(seriesID).Where(static offer => !offer.Unit.IsOnboardingUnit)];

    /// <summary>0 to 100, rounded up. Onboarding units do not count.</summary>
    private static int CalculateSeriesPercentage(string seriesID, IReadOnlyList<UnitOffer> modules)
    {
        // A class gives only modules. Everybody else also has the exercises that belong to them.
        var units = seriesID == AllModules || modules[0].Assignment is not null
            ? modules
            : Units.GetUnlockedUnitsInSeries(seriesID).Where(static unit => !unit.IsOnboardingUnit).Select(static unit => new UnitOffer(unit));
        return (int)MathF.Ceiling(units.Average(static offer => offer.Percentage));
    }
}
