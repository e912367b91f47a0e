/*
 * Opens the application with an animated logo and uses that time to check the backend and load the
 * backdrop. PreTimeline builds the page; TimelineCR starts the check, holds the logo, waits for
 * what is still loading and then chooses a way. Trouble in the local backend leads on without
 * internet, an error from the check stops the sequence for good, and otherwise it goes on. News
 * about local services comes next, then the page fades, and headset users who have not finished
 * onboarding get the controller tutorial.
 */
using System.Collections;
using Mirevo.Backend;
using Mirevo.Controls;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.StartUp;

/// <summary>
/// Shows the logo while the room behind the menus loads, and finds out whether the backend can be reached. Without it the
/// start ends here.
/// </summary>
public sealed class LogoSequence : Sequence
{
    /// <summary>What <see cref="RunMemory"/> calls it.</summary>
    public const string Shown = "logo";

    /// <summary>
    /// Key of a preference, so the message about missing speech comes once on this device and not
    /// once in a run.
    /// </summary>
    private const string ToldOfSilence = "toldOfSilence";

    private const float ClipTime = 1.8f;
    private const float MeetingTime = 0.7f;
    private const float FadeTime = 0.5f;

    /// <summary>How far the bubbles come from.</summary>
    private const float Way = 32;

    /// <summary>Seconds that the check may go on after the logo before the learner is told to wait.</summary>
    private const float Grace = 2;

    private static readonly Surface _ground = new(Palette.PanelSolid, radius: 0);

    /// <summary>
    /// Both groups are made in PreTimeline, which has to run before the timeline fades them.
    /// </summary>
    private Group _page = null!;
    private Group _sign = null!;

    private static UserProfile? User => UserProfileManager.Instance?.UserProfile;

    /// <summary>Once in a run is enough for those who have accepted the agreement.</summary>
    public override bool ShouldSkip() =>
        RunMemory.Current.Knows(Shown) && User?.UserHasAgreedTo(AgreementAcceptanceSequence.Eula) == true;

    protected override void PreTimeline()
    {
        AppSettings.HardPauseAllowed = false;
        _page = this.AddChild<Group>().Fill();
        var ground = _page.Object.Add<Background>();
        ground.Surface = _ground;
        if (AppSettings.Features.VR)
        {
            // A board in the room.
            _page.Sized(Metrics.ScreenWidth / 2, Metrics.ScreenHeight / 2).Pin(Anchor.Centre);
            ground.Surface = Surface.Dialog;
        }
        var sign = _page.AddSign(TypeStyle.Display.At(40)).Pin(Anchor.Centre);
        MoveIn(sign.Bubbles[0], -Way);
        MoveIn(sign.Bubbles[1], Way);
        // A group of its own on the sign, so that HideSign can fade the sign while the page and
        // its ground stay.
        _sign = sign.Object.Add<Group>();
        string maker = $"© {BuildInfo.ProductName} {World.Clock.LocalNow.Year}";
        var notice = _page.AddText($"{BuildInfo.Details}\n{maker}", TypeStyle.Small, Palette.TextSoft);
        notice.Align = Align.Centre;
        notice.Pin(Anchor.Bottom, y: Metrics.MarginY);
    }

    protected override IEnumerator TimelineCR()
    {
        // Started before the logo is shown and not awaited here, so the check runs while the clip
        // plays.
        var check = Reachability.Check();
        ScreenFade.Active?.FadeIn(FadeTime);
        AudioController.Instance?.PlayUI(UISounds.Mirevo);
        RunMemory.Current.Note(Shown);
        // Unscaled time goes on even if the world's clock is slowed or stopped. The trigger of the
        // dominant hand ends the clip sooner.
        double end = World.Clock.UnscaledTime + ClipTime;
        yield return Wait.Until(() => World.Clock.UnscaledTime >= end
            || MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) == true);
        yield return WaitForCR(Task.WhenAll(check, Backdrop.Instance?.Loading ?? Task.CompletedTask));
        // A check that failed or was cancelled becomes an ordinary result with an error code, so
        // both kinds of failure take the same way below. The task has completed by now, so
        // GetResult does not block.
        var found = check.IsCompletedSuccessfully
            ? check.GetAwaiter().GetResult()
            : new Reachability(ErrorConsts.STARTUP_SERVER_UNREACHABLE, $"{check.Exception?.Message}");
        // Looked at before the error code: with trouble in the local backend, the result of the
        // check no longer matters.
        if (World.Services.Find<LocalBackend>()?.Trouble is { } trouble)
        {
            HideSign();
            yield return GoOnOfflineCR(trouble);
        }
        else if (found.ErrorCode is { } error)
        {
            HideSign();
            // The popup's button says how to go on; the start itself does not.
            ErrorHandlingManager.Instance?.HandleError(error, found.Detail);
            yield return Wait.While(static () => true);
        }
        // FindNews is lazy: it goes on to the next item only after the popup of the one before has
        // closed.
        foreach (var news in FindNews())
        {
            HideSign();
            yield return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, news);
        }
        yield return Tween.Float(1, 0, Motion.Veil, share => _page.Opacity = share).Unscaled().For(_page);
        // A missing profile counts as onboarding not completed, so the tutorial is shown then too.
        if (AppSettings.Features.VR && User?.HasCompletedOnboarding() != true)
            yield return ControllerTutorialSequence.ShowCR(this);
    }

    /// <summary>
    /// Slides a bubble sideways from the given offset to its place while it fades in. The two start
    /// at -32 and 32 and meet after 0.7 seconds, well within the 1.8 of the clip.
    /// </summary>
    private static void MoveIn(Group bubble, float from)
    {
        Tween.Float(from, 0, MeetingTime, x => bubble.Box.Position = new Vector2(x, 0)).Unscaled().For(bubble);
        Tween.Float(0, 1, MeetingTime, share => bubble.Opacity = share).Unscaled().For(bubble);
    }

    /// <summary>What the learner should know of the services on this computer.</summary>
    private IEnumerable<PopupOptions> FindNews()
    {
        const string Terms = "dialog/services";
        if (World.Services.Find<LocalBackend>() is not { } backend)
            yield break;
        if (backend.HasLostData)
            yield return new PopupOptions(Localisation.GetText($"{Terms}/lost/header"), Localisation.GetText($"{Terms}/lost/text"), Localisation.GetText("OK"));
        if (!backend.Speech.Speaks && !Preferences.HasKey(ToldOfSilence))
        {
            // Saved before the popup is shown, so it does not come again even if the application
            // is closed meanwhile.
            Preferences.SetString(ToldOfSilence, "true");
            Preferences.Save();
            // "voices" if the services can hear but not speak, "both" if they can do neither.
            string silence = Localisation.GetText($"{Terms}/silent/{(backend.Speech.Hears ? "voices" : "both")}");
            yield return new PopupOptions(Localisation.GetText($"{Terms}/silent/header"), silence, Localisation.GetText("OK"));
        }
        // Null does not match the pattern, so without a wrong file the list ends here.
        if (backend.WrongSettings is not var (file, line))
            yield break;
        string text = Localisation.GetText($"{Terms}/wrongFile/{(line > 0 ? "line" : "text")}")
            .Replace("{file}", TextUtils.AsLiteral(file)).Replace("{line}", $"{line}");
        yield return new PopupOptions(Localisation.GetText($"{Terms}/wrongFile/header"), text, Localisation.GetText("OK"));
    }

    /// <summary>What is on this computer can still be played.</summary>
    private IEnumerator GoOnOfflineCR(string trouble)
    {
        // Later steps read this: NotificationPopupSequence then skips itself, and
        // InternetCheckSequence no longer does.
        AppSettings.Features.Internet = false;
        var dialog = this.AddDialog<DialogUI>("Without services");
        dialog.AddTexts();
        dialog.AddAnswers();
        // The trouble is the last part of a term, so each value it can have needs a text under
        // "dialog/noServices".
        dialog.PopulateWithLocalisationIDs(
            "dialog/noServices/header", $"dialog/noServices/{trouble}", "dialog/offline/continueButton");
        yield return dialog.RunCR();
    }

    /// <summary>A popup comes in its place.</summary>
    private void HideSign() =>
        Tween.Float(_sign.Opacity, 0, Motion.Leave, share => _sign.Opacity = share).Unscaled().For(_sign);

    /// <summary>
    /// Waits in two stages, so that a short delay passes without a message. If the clip ran its
    /// full 1.8 seconds, the loading popup appears 3.8 seconds after the start. Only completion is
    /// looked at: a task that failed ends the wait too, and its exception is not thrown here.
    /// </summary>
    private IEnumerator WaitForCR(Task check)
    {
        double patience = World.Clock.UnscaledTime + Grace;
        yield return Wait.Until(() => check.IsCompleted || World.Clock.UnscaledTime >= patience);
        if (check.IsCompleted)
            yield break;
        HideSign();
        SystemUIManager.ShowLoading(
            Localisation.GetText("dialog/start/waitHeader"), Localisation.GetText("dialog/start/waitText"));
        yield return Wait.Until(() => check.IsCompleted);
        SystemUIManager.HideLoading();
    }
}
