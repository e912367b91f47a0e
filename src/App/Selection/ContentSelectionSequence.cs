using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;

namespace Mirevo.Selection;

/// <summary>The main menu: one panel after another, until the learner has chosen what to play.</summary>
public sealed partial class ContentSelectionSequence : Sequence
{
    private const float FadeSeconds = 0.5f;

    private Group _veil = null!;

    /// <summary>Somebody has to sign in before there is anything to choose.</summary>
    public static bool ForceMirevoDeskLogin => !ExternalLaunch.Current.HasLaunchParameters
        && !Keys.AllowAnonymous.Value
        && UserProfileManager.Instance is not { UserSignedIn: true };

    /// <summary>Set with the launch settings; ends the menu.</summary>
    public bool ContentReadyToLaunch { get; private set; }

    protected override void PreTimeline()
    {
        _veil = this.AddChild<Group>("Veil").Fill();
        _veil.Object.Add<Background>().Surface = Surface.Veil;
        _veil.Opacity = 0;
        _panelHolder = this.AddChild<Box>("Panels").Fill();
    }

    protected override IEnumerator TimelineCR()
    {
        (AppSettings.HardPauseAllowed, AppSettings.SoftPauseAllowed) = (false, true);
        AppSettings.AppIsLaunching = false;
        ContentTracker.Current.SelectedCheckpoint = null;
        if (ScreenFade.Active is { Amount: 1 } fade)
            yield return fade.FadeInCR(FadeSeconds);
        yield return LaunchPreselectedUnitCR();
        if (ContentReadyToLaunch)
            yield break;

        FadeVeil(1);
        UnitLanguage.Restore();
        yield return FetchAssignmentsCR();
        Restart();
        CheckForDownloadedContent().Forget("Looking for units");
        if (!ContentTracker.Current.OpenCourseOverview)
            MenuWarnings.Show();
        MVLogger.Log("Content Selection Sequence Ready", LogClassification.Step);
        while (!ContentReadyToLaunch)
        {
            ShowRequestedPanel();
            yield return null;
        }
        yield return FadeVeil(0);
    }

    protected override void OnDestroy() => _activitiesMachine.Dispose();

    private static IEnumerator FetchAssignmentsCR()
    {
        var fetch = Assignments.Fetch();
        yield return fetch;
        if (!fetch.GetAwaiter().GetResult())
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CLASS_CUSTOMISATIONS_DOWNLOAD_FAIL, "");
    }

    private Tween<float> FadeVeil(float opacity) =>
        Tween.Float(_veil.Opacity, opacity, Motion.Veil, share => _veil.Opacity = share).Unscaled().For(_veil);
}
