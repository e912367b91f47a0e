/*
 * Runs the main menu as a timeline. It first tries to start a preselected kiosk unit; if that does
 * not happen, it fetches the assignments, starts the panels and polls once per frame until
 * ContentReadyToLaunch is set. PreTimeline has to run first, because it creates the veil, the page
 * and Panels. RequestPanel passes a wish to PanelFlow, and the loop has it shown.
 * SetLaunchParametersAndComplete takes the choice from the shared ContentTracker, gives it to
 * ScenarioManager and sets the flag that ends the loop.
 */
using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine.Timing;
using Mirevo.Menus.Hub;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;
using Mirevo.StepGraph;

namespace Mirevo.Selection;

/// <summary>The main menu: one panel after another, until the learner has chosen what to play.</summary>
public sealed class ContentSelectionSequence : Sequence
{
    private const float FadeSeconds = 0.5f;

    private Group _veil = null!;
    private Group _page = null!;
    /// <summary>
    /// While set, the loop shows no requested panels but goes on waiting for the launch flag.
    /// </summary>
    private bool _isSuspended;

    public ContentSelectionSequence() => Units = new UnitLoader(this);

    /// <summary>Somebody has to sign in before there is anything to choose.</summary>
    public static bool ForceMirevoDeskLogin => !ExternalLaunch.Current.HasLaunchParameters
        && !Keys.AllowAnonymous.Value
        && UserProfileManager.Instance is not { UserSignedIn: true };

    /// <summary>It waits for a code, although another panel may have taken the place of that question.</summary>
    public bool AwaitsCode => _isSuspended && ForceMirevoDeskLogin;

    /// <summary>Set with the launch settings; ends the menu.</summary>
    public bool ContentReadyToLaunch { get; private set; }

    public UnitLoader Units { get; }

    public PanelFlow Panels { get; private set; } = null!;

    /// <summary>A panel of the application takes the place of the page, which stays as it is.</summary>
    public bool IsCovered
    {
        get;
        set
        {
            // Without this check, setting the same value again would start another fade.
            if (field == value)
                return;
            field = value;
            // Input changes at once, not at the end of the fade, so a page that is fading out no
            // longer reacts.
            _page.IsInteractable = !value;
            // The fade starts from the present opacity: if the page is uncovered while still at
            // 0.4, it goes from 0.4 to 1 without a jump.
            Tween.Float(_page.Opacity, value ? 0 : 1, Motion.Leave, share => _page.Opacity = share).Unscaled().For(_page);
        }
    }

    /// <summary>The unit runs from its first checkpoint to its last.</summary>
    public bool PlayAllCheckpoints { get; set; }

    private static ContentTracker Selection => ContentTracker.Current;

    /// <inheritdoc cref="PanelFlow.Request"/>
    public void RequestPanel(PanelType panel, PanelType previous = PanelType.None) => Panels.Request(panel, previous);

    /// <inheritdoc cref="PanelFlow.Restart"/>
    public void Restart() => Panels.Restart();

    /// <summary>Makes room for something that needs the view of the room.</summary>
    public void Suspend()
    {
        _isSuspended = true;
        Panels.Stop();
        FadeVeil(0);
    }

    /// <summary>
    /// Undoes the three steps of Suspend. The panels were stopped there, so clearing the flag is
    /// followed by a restart.
    /// </summary>
    public void Resume()
    {
        _isSuspended = false;
        FadeVeil(1);
        Restart();
    }

    /// <summary>Hands the choice to the session layer; the menu ends then.</summary>
    public void SetLaunchParametersAndComplete()
    {
        // CurrentUnitInfo has to be set by now.
        var (unit, units) = (Selection.CurrentUnitInfo!, ScenarioManager.Instance!);
        // CheckpointMenu builds its key from the same three IDs. Change both together, or the
        // session handed over may differ from the one whose progress the learner saw.
        var id = new LocalSessionID(unit.ID, Selection.SelectedAssignmentID, Selection.SelectedUniquePathwayUnitID);
        units.SetLaunchSettings(unit, Selection.SelectedCheckpoint, units.GetSession(id), PlayAllCheckpoints, Selection.RestartUnit);
        ContentReadyToLaunch = true;
    }

    protected override void PreTimeline()
    {
        _veil = this.AddChild<Group>("Veil").Fill();
        _veil.Object.Add<Background>().Surface = Surface.Veil;
        // It starts clear, so a kiosk launch that succeeds never shows it: TimelineCR fades it in
        // only after that attempt.
        _veil.Opacity = 0;
        _page = this.AddChild<Group>("Page").Fill();
        Panels = new PanelFlow(_page.AddChild<Box>("Panels").Fill().Object);
        _page.AddChild<PageMenu>();
    }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        AppSettings.AppIsLaunching = false;
        // A checkpoint left over from an earlier choice would otherwise be handed over with the
        // next unit, also by the kiosk launch below.
        Selection.SelectedCheckpoint = null;
        // Only a screen that is fully faded out is brought back here.
        if (ScreenFade.Active is { Amount: 1 } fade)
            yield return fade.FadeInCR(FadeSeconds);
        // This comes before the veil, the assignments and the panels, so a successful launch skips
        // them all.
        yield return LaunchPreselectedUnitCR();
        if (ContentReadyToLaunch)
            yield break;

        FadeVeil(1);
        UnitLanguage.Restore();
        // Waits for the fetch to end. A failed one is reported, and the menu opens all the same.
        yield return FetchAssignmentsCR();
        Restart();
        // Not awaited, so the learner can use the menu while the search goes on.
        UnitLoader.CheckForDownloadedContent().Forget("Looking for units");
        if (!Selection.OpenCourseOverview)
            MenuWarnings.Show();
        MVLogger.Log("Content Selection Sequence Ready", LogClassification.Step);
        while (!ContentReadyToLaunch)
        {
            // The flag is read anew in each frame, so Suspend and Resume take effect without
            // ending this coroutine.
            if (!_isSuspended)
                Panels.ShowRequestedPanel();
            yield return null;
        }
        yield return FadeVeil(0);
    }

    /// <summary>
    /// Panels is still null if the object goes before PreTimeline has run.
    /// </summary>
    protected override void OnDestroy() => Panels?.Dispose();

    /// <summary>A device that was started for one variant of a unit begins it without asking, if nothing is missing.</summary>
    private IEnumerator LaunchPreselectedUnitCR()
    {
        if (!AppSettings.KioskMode || Selection is not
            { CustomisationPreselectedFromLaunchParam: true, SelectedUnitID.Length: > 0, SelectedCustomisationID.Length: > 0 })
        {
            yield break;
        }
        var launch = LaunchPreselectedUnit();
        yield return launch;
        // The task was yielded first, so that GetResult finds it finished instead of blocking. If
        // the task failed, its exception is thrown again here.
        if (!launch.GetAwaiter().GetResult())
            MVLogger.Log("ContentSelectionSequence: preselected kiosk unit cannot start by itself - showing the menu.");
    }

    private async Task<bool> LaunchPreselectedUnit()
    {
        if (ScenarioManager.Instance!.GetUnitInfoByID(Selection.SelectedUnitID!) is not { } unit)
        {
            MVLogger.Error("Menu", $"Could not resolve unit '{Selection.SelectedUnitID}' for auto-launch");
            return false;
        }
        if (await Sessions.Customisations.CustomisationsStorage.IsGone(Selection.SelectedCustomisationID!))
            return false; // The menu says so.
        await UnitLoader.CheckForDownloadedContent();
        if (!UnitLoader.IsComplete(unit))
            await Units.Download(unit);
        if (!await Units.HandleScenarioAssetsLoad(unit))
            return false;
        var customisations = Sessions.Customisations.CustomisationsStorage.Current;
        if (!await customisations.FetchCustomisationData(Selection.SelectedCustomisationID!, Localisation.Language))
            return false;
        // DressCode reads the customisation for a simulator and the scenario for other units, so
        // this check has to follow the steps that load them.
        if (!AvatarBank.Current.IsAvatarAvailable(UserProfileManager.Instance!.UserProfile.CurrentAvatar) || !DressCode.IsMet(unit))
            return false;
        SetLaunchParametersAndComplete();
        return true;
    }

    private static IEnumerator FetchAssignmentsCR()
    {
        // The fetch is started before the loading screen appears and yielded after it, so the
        // screen covers the wait.
        var fetch = Assignments.Fetch();
        var screen = Engine.World.Current.Services.Find<ILoadingScreen>();
        screen?.ShowLoading(Localisation.GetText("loading/title"), Localisation.GetText("loading/menu"));
        yield return fetch;
        screen?.HideLoading();
        if (!fetch.GetAwaiter().GetResult())
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CLASS_CUSTOMISATIONS_DOWNLOAD_FAIL, "");
    }

    /// <summary>
    /// Starts from the present opacity, so a fade in the other direction goes on from where the
    /// last one stands. Callers may yield on the tween, as the end of TimelineCR does, or let it
    /// run.
    /// </summary>
    private Tween<float> FadeVeil(float opacity) =>
        Tween.Float(_veil.Opacity, opacity, Motion.Veil, share => _veil.Opacity = share).Unscaled().For(_veil);
}
