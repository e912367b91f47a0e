using Mirevo.Journal;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;
using static Mirevo.Menus.Hub.ApplicationUI;

namespace Mirevo.Menus.Hub;

/// <summary>Leads from the menus to a panel, or does something at once.</summary>
/// <param name="Icon">Its sign in the icon font.</param>
/// <param name="Go">Called when the menu is on its way out.</param>
public sealed record MenuWay(string Icon, string Term, Action Go)
{
    private MenuWay(string icon, string term, PanelType panel)
        : this(icon, term, () => ApplicationUI.Instance!.OpenPanel(panel)) => Panel = panel;

    /// <summary>All there are, in order, for the menu that folds out as well as for the headset's.</summary>
    public static IReadOnlyList<MenuWay> All { get; } =
    [
        new("local_library", "journal/title", PDAManager.OpenJournalBrowser)
        {
            IsOfUnit = true,
            NeedsPause = true,
            IsOffered = static () => AppSettings.Features.VR && PDAManager.Instance?.IsJournalAvailable() == true, // Screens have a button for it.
        },
        new("flag", "menu/checkpoints", PanelType.Checkpoints)
        {
            IsOfUnit = true,
            IsInHeadset = false,
            NeedsPause = true,
            IsOffered = static () => !ContentTracker.Current.IsPlayingCourse,
            CanBeTaken = static () => ScenarioManager.Instance?.UnitScenario?.HasCheckpoints(ignoreNonMenuCheckpoints: true) == true,
        },
        new("skip_next", "menu/skip", MenuActions.Skip)
        {
            IsOfUnit = true,
            IsOffered = static () => StepSequencer.Instance?.CurrentGraph?.AllowToSkipGraph == true,
        },
        new("accessibility_new", "menu/accessibility", PanelType.Accessibility) { IsOfUnit = true },
        new("logout", "menu/leave", PanelType.LeaveModule) { IsOfUnit = true },
        new("bug_report", "developer/menu", PanelType.Debug) { IsOfUnit = true, NeedsPause = true, IsOffered = static () => Keys.DeveloperMode.Value },
        new("bug_report", "developer/menu", PanelType.Debug) { IsOffered = static () => Keys.DeveloperMode.Value },
        new("person", "menu/profile", PanelType.UserProfile),
        new("settings", "menu/settings", PanelType.Settings),
        new("accessibility_new", "menu/accessibility", PanelType.Accessibility),
        new("keyboard", "menu/enterCode", EnterCode),
        new("logout", "menu/quit", PanelType.QuitApp) { StandsApart = true },
    ];

    /// <summary>The panel that it opens, if that is all it does.</summary>
    public PanelType? Panel { get; }

    /// <summary>Only there while a unit plays; the others are only there outside.</summary>
    public bool IsOfUnit { get; init; }

    public bool IsInHeadset { get; init; } = true;

    /// <summary>Rests while a step must not be interrupted. Whoever wants to leave always can.</summary>
    public bool NeedsPause { get; init; }

    /// <summary>A line keeps it away from those before it.</summary>
    public bool StandsApart { get; init; }

    /// <summary>Otherwise it is missing.</summary>
    public Func<bool> IsOffered { get; init; } = static () => true;

    /// <summary>Otherwise it rests.</summary>
    public Func<bool> CanBeTaken { get; init; } = static () => true;

    /// <summary>Those that lead on from here.</summary>
    public static IEnumerable<MenuWay> FindAll() => All.Where(static way => way.IsOfUnit == InsideContent && way.IsOffered());

    /// <summary>A device that is set up for one purpose keeps to it.</summary>
    internal static void EnterCode()
    {
        const string Terms = "dialog/leaveKiosk";
        if (!Keys.KioskMode.Value)
            ApplicationUI.Instance!.OpenPanel(PanelType.Pincode);
        else
            SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
                Localisation.GetText($"{Terms}/title"), Localisation.GetText($"{Terms}/description"), Localisation.GetText("OK")));
    }
}
