using System.Collections;
using Mirevo.Backend;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.SceneStaging;
using Mirevo.UI;

namespace Mirevo.StepGraph.StartUp;

/// <summary>Shows the logo, and finds out meanwhile whether the backend can be reached. Without it the start ends here.</summary>
public sealed class LogoSequence : Sequence
{
    /// <summary>What <see cref="RunMemory"/> calls it.</summary>
    public const string Shown = "logo";

    private const float ClipTime = 1.8f;
    private const float MeetingTime = 0.7f;
    private const float FadeTime = 0.5f;

    /// <summary>Seconds that the check may go on after the logo before the learner is told to wait.</summary>
    private const float Grace = 2;

    private static readonly Surface _ground = new(Palette.PanelSolid, radius: 0);

    private Group _page = null!;

    /// <summary>Once in a run is enough for those who have accepted the agreement.</summary>
    public override bool ShouldSkip() => RunMemory.Current.Knows(Shown)
        && UserProfileManager.Instance is { } profiles
        && profiles.UserProfile.UserHasAgreedTo(AgreementAcceptanceSequence.Eula);

    protected override void PreTimeline()
    {
        AppSettings.HardPauseAllowed = false;
        Object.Add<Background>().Surface = _ground;
        _page = this.AddChild<Group>().Fill();
        var sign = _page.AddRow(Space.Normal).Pin(Anchor.Centre);
        var bubbles = sign.AddRow(Space.Hair);
        AddHalf(bubbles, isOther: false, from: -24);
        AddHalf(bubbles, isOther: true, from: 24);
        sign.AddText(BuildInfo.ProductName, TypeStyle.Display);
        _page.AddText(BuildInfo.Label, TypeStyle.Small, Palette.TextSoft).Pin(Anchor.Bottom, y: Metrics.MarginY);
    }

    protected override IEnumerator TimelineCR()
    {
        var check = Reachability.Check();
        ScreenFade.Active?.FadeIn(FadeTime);
        RunMemory.Current.Note(Shown);
        double end = World.Clock.UnscaledTime + ClipTime;
        yield return Wait.Until(() => World.Clock.UnscaledTime >= end
            || MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) == true);
        yield return WaitForCR(check);
        var found = check.IsCompletedSuccessfully
            ? check.GetAwaiter().GetResult()
            : new Reachability(ErrorConsts.STARTUP_SERVER_UNREACHABLE, $"{check.Exception?.Message}");
        if (found.ErrorCode is { } error)
        {
            // The popup's button says how to go on; the start itself does not.
            ErrorHandlingManager.Instance?.HandleError(error, found.Detail);
            yield return Wait.While(static () => true);
        }
        yield return Tween.Float(1, 0, Motion.Leave, share => _page.Opacity = share).Unscaled().For(_page);
    }

    /// <summary>The bubbles come from both sides and meet.</summary>
    private static void AddHalf(Row bubbles, bool isOther, float from)
    {
        var half = bubbles.AddChild<Group>();
        half.Object.Add<Row>();
        half.AddChild<Box>().Object.Add(new Logo { IsOther = isOther });
        Tween.Float(from, 0, MeetingTime, x => half.Box.Position = new Vector2(x, 0)).Unscaled().For(half);
        Tween.Float(0, 1, MeetingTime, share => half.Opacity = share).Unscaled().For(half);
    }

    private IEnumerator WaitForCR(Task check)
    {
        double patience = World.Clock.UnscaledTime + Grace;
        yield return Wait.Until(() => check.IsCompleted || World.Clock.UnscaledTime >= patience);
        if (check.IsCompleted)
            yield break;
        SystemUIManager.ShowLoading("", "");
        yield return Wait.Until(() => check.IsCompleted);
        SystemUIManager.HideLoading();
    }
}
