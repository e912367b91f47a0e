using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Selection;

/// <summary>Shows one panel of the menu after another, and knows which led where.</summary>
/// <param name="place">Where the panels go.</param>
public sealed class PanelFlow(SceneObject place) : IDisposable
{
    private const int MostClassViewAssignments = 10;

    private readonly ActivitiesMachine _activitiesMachine = new();

    /// <summary>The panels that led here. Those that only ask something about the chosen unit are left out.</summary>
    private readonly List<PanelType> _trail = [];
    private PanelRequest? _requested;
    private PanelType _shown;

    /// <param name="Previous">Where the panel leads back to, if not where it does by itself.</param>
    private sealed record PanelRequest(PanelType Panel, PanelType Previous = PanelType.None);

    /// <summary>Where the learner left the lists. The menu is built anew after each unit.</summary>
    private sealed class Pages : Dictionary<string, int>;

    private static Pages PageNumbers => Stay.OfLearner.Get<Pages>();

    private static ContentTracker Selection => ContentTracker.Current;

    /// <summary>A class with few tasks shows them all at once.</summary>
    public bool ShowsClass => FirstPanel == PanelType.ClassView;

    private static PanelType FirstPanel => Selection switch
    {
        { OpenCourseOverview: true } => PanelType.Units,
        { UserContentMode: ContentTracker.Mode.Class }
            when UserSessionConfig.Current?.GetTotalAssignmentCount() is > 0 and <= MostClassViewAssignments => PanelType.ClassView,
        { CustomisationPreselectedFromLaunchParam: true, SelectedUnitID.Length: > 0, SelectedCustomisationID.Length: > 0 }
            when AppSettings.KioskMode => PanelType.Customisations,
        _ when AppSettings.KioskMode && UnitOffers.GetModules("").Count > 0 => PanelType.ModulesFlat,
        _ => PanelType.Categories,
    };

    /// <summary>Shows a panel as soon as the present one has gone.</summary>
    /// <param name="panel">None for whichever comes first.</param>
    /// <param name="previous">Where it leads back to, if not where it does by itself.</param>
    public void Request(PanelType panel, PanelType previous = PanelType.None) =>
        _requested = new PanelRequest(panel == PanelType.None ? FirstPanel : panel, previous);

    /// <summary>Begins anew with the first panel.</summary>
    public void Restart()
    {
        Stop();
        Request(PanelType.None);
    }

    public void Stop() => _activitiesMachine.StopMachine();

    public void Dispose() => _activitiesMachine.Dispose();

    public void SetPageNumber(string pageID, int page) => PageNumbers[pageID] = page;

    public void ForgetPageNumber(string pageID) => PageNumbers.Remove(pageID);

    public int GetPageNumber(string pageID) => FindPageNumber(pageID) ?? 0;

    /// <summary>Null for a panel that nobody has left yet.</summary>
    public int? FindPageNumber(string pageID) => PageNumbers.TryGetValue(pageID, out int page) ? page : null;

    /// <summary>If the one before has ended.</summary>
    public void ShowRequestedPanel()
    {
        if (_activitiesMachine.MachineRunning)
            return;
        // A panel that ended without asking for another one has failed.
        var request = _requested ?? new PanelRequest(FindWayBack(_shown));
        _requested = null;
        if (PanelSetup.Find(request.Panel) is not { } setup)
        {
            MVLogger.Log(
                $"ContentSelectionSequence: requested panel '{request.Panel}' has no entry in the panels list.", LogClassification.Error);
            _requested = new PanelRequest(FindWayBack(request.Panel));
            return;
        }
        MVLogger.Log($"ContentSelectionSequence: opening panel '{request.Panel}'.");
        bool asksAboutUnit = request.Panel is PanelType.Checkpoints or PanelType.AvatarSelection or PanelType.OutfitSelection;
        if (!asksAboutUnit && request.Panel != PanelType.Customisations) // Those are chosen for a unit that is loaded.
            UnitLoader.LetGoOfUnit();
        _activitiesMachine.InitialiseMachine([new Activity(setup.PanelTemplate, MakeData(request, setup))], place);
        _activitiesMachine.StartMachine();
        _shown = request.Panel;
        if (asksAboutUnit)
            return;
        _trail.Remove(_shown);
        _trail.Add(_shown);
    }

    /// <summary>The menu is never empty.</summary>
    private PanelType FindWayBack(PanelType failed)
    {
        _trail.Remove(failed);
        return _trail.Count > 0 || failed != PanelType.Categories
            ? _trail.LastOrDefault(PanelType.Categories)
            : throw new InvalidOperationException("The menu has no panel that can be shown.");
    }

    private SelectorData MakeData(PanelRequest request, PanelSetup setup)
    {
        var previous = request.Panel switch
        {
            PanelType.Checkpoints => _trail.LastOrDefault(setup.PreviousPanel),
            PanelType.Units => _trail.LastOrDefault(static panel => panel != PanelType.Units, setup.PreviousPanel),
            PanelType.Customisations => _trail.LastOrDefault(static panel => panel != PanelType.Customisations, setup.PreviousPanel),
            PanelType.ModulesFlat when AppSettings.KioskMode => PanelType.None,
            _ when request.Previous != PanelType.None => request.Previous,
            _ => setup.PreviousPanel,
        };
        string series = request.Panel switch
        {
            PanelType.Modules => Selection.SelectedSeriesID ?? "",
            PanelType.Customisations => Selection.SelectedUnitID ?? "",
            _ => "",
        };
        return new SelectorData(request.Panel, setup.NextPanel, previous, series);
    }
}
