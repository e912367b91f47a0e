using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.UI;

namespace Mirevo.Selection.Handlers;

/// <summary>Offers units on large cards. The first pick fetches a unit that is not here, and the next one goes on with it.</summary>
public abstract class UnitSelectorHandler<TPanel> : SelectorHandler<TPanel, UnitChoice> where TPanel : ModuleSelectionUI, new()
{
    private (float Share, bool IsLoading)[] _shown = [];

    /// <summary>Null for what has no card.</summary>
    protected IReadOnlyList<IOffer?> Offers { get; private set; } = [];

    protected static ContentTracker Selection => ContentTracker.Current;

    protected override Task<bool> Populate()
    {
        Offers = FindOffers();
        _shown = [.. Offers.Select(static _ => (-1f, false))];
        var (title, description) = GetHeading();
        Panel.Populate(title, description, [.. Offers.Select(static offer => offer?.Describe())]);
        Panel.CurrentPageNumber = HasCompletedTheirs() ? FindNext() : Menu.Panels.FindPageNumber(Data.PageID) ?? FindNext();
        ShowStates(); // Before the learner sees the cards.
        return Task.FromResult(true);
    }

    protected abstract IReadOnlyList<IOffer?> FindOffers();

    /// <summary>Says also that there is nothing to choose from.</summary>
    protected abstract (string Title, string Description) GetHeading();

    protected override void Update() => ShowStates();

    protected override void Choose(UnitChoice choice)
    {
        if (Offers[choice.Number] is UnitOffer offer)
            Menu.Run(GoOn(offer, choice.IsRestart));
    }

    protected override void GoBack()
    {
        Selection.SelectedUnitID = null;
        base.GoBack();
    }

    /// <summary>Where a unit leads once it is ready.</summary>
    protected virtual PanelType GetNextPanel(UnitOffer offer) => Data.NextPanel;

    /// <summary>What stands in the heading of a page that lists units.</summary>
    protected string Describe(string text) => Offers.Count == 0 ? Localisation.GetText("errors/noContent/text") : text;

    private static Task<bool> AgreesToRestart()
    {
        const string Terms = "dialog/restartSimulation";
        return Confirmation.AskBeforeLoss(SystemUIManager.UIType.FitText, $"{Terms}/header", $"{Terms}/text", $"{Terms}/button", "BACK");
    }

    /// <summary>The first unit that is still to be done. Introductions come by themselves.</summary>
    protected int FindNext() => Math.Max(
        0, Offers.ToList().FindIndex(static offer => offer is UnitOffer { Unit.IsOnboardingUnit: false, Percentage: < 100 }
            || offer is CourseOffer { Status: StatusUI.Status.Play, IsDone: false }));

    /// <summary>The learner comes back from a unit that was still to be done.</summary>
    private bool HasCompletedTheirs()
    {
        var chosen = Stay.OfLearner.Get<Chosen>();
        if (!Offers.OfType<UnitOffer>().Any(offer => offer.Unit.ID == chosen.ToDo && offer.Percentage >= 100))
            return false;
        chosen.ToDo = null;
        return true;
    }

    private void ShowStates()
    {
        for (int i = 0; i < Offers.Count; i++)
        {
            if (Offers[i] is not { } offer)
                continue;
            var unit = offer.Unit;
            var now = unit is null ? (0, false) : (unit.DownloadPercentage, Menu.Units.IsDownloading(unit));
            if (now == _shown[i])
                continue;
            _shown[i] = now;
            Panel.ModuleItems[i]!.State = offer.GetState() with
            {
                Downloaded = _shown[i].IsLoading ? _shown[i].Share : null,
                IsFresh = unit is not null && Menu.Units.IsFresh(unit),
            };
        }
    }

    private async Task GoOn(UnitOffer offer, bool isRestart)
    {
        if (isRestart && !await AgreesToRestart())
            return;
        if (!await Menu.Units.Prepare(offer.Unit, offer.Assignment?.GetCustomisationId()))
            return;
        offer.Select(isRestart);
        Stay.OfLearner.Get<Chosen>().ToDo = offer.Percentage < 100 ? offer.Unit.ID : null;
        Leave(GetNextPanel(offer));
    }

    private sealed class Chosen
    {
        /// <summary>The unit, unless it was complete.</summary>
        public string? ToDo { get; set; }
    }
}
