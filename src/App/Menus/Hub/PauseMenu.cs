/*
 * Polls the controllers each frame and, on a press, runs one long routine that darkens the view,
 * enters the quiet place, shows a PauseMenuUI and waits. The menu only records the chosen way. The
 * routine then darkens the view again, leaves, undoes its changes and runs that way. Each change
 * of place happens between a fade to dark and a fade back.
 */
using System.Collections;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging;
using Mirevo.SceneStaging.Rig;
using Mirevo.UI;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.Menus.Hub;

/// <summary>
/// The menu button of a headset's controllers takes the learner to the quiet place, with the menu before them. Whatever they
/// choose there happens once they are back.
/// </summary>
public sealed class PauseMenu : Singleton<PauseMenu>
{
    private const float FadeTime = 0.3f;

    /// <summary>Seconds for the learner to see what they chose.</summary>
    private const float PauseAfterChoice = 0.4f;

    private QuietPlace _place = null!;
    private DialogStage _stage = null!;

    private static PlayerRigManager? Hands => PlayerRigManager.Instance;

    public static bool PauseButtonTriggered() => MVInput.Current is { } input
        && (input.GetDown(ButtonType.Back, HandType.Left) || input.GetDown(ButtonType.Back, HandType.Right));

    public void Pause()
    {
        if (AppSettings.SoftPauseAllowed)
            StartRoutine(PauseCR());
    }

    protected override void OnCreate()
    {
        _place = Object.GetOrAdd<QuietPlace>();
        _stage = Object.FindInChildren<DialogStage>()!;
    }

    protected override void Update()
    {
        if (AppSettings.SoftPauseAllowed && PauseButtonTriggered())
            Pause();
    }

    private static void SetSurroundings(float percent) => AudioController.Instance?.Mixer.SetVolume(Mixer.Group.Environmental, percent);

    private IEnumerator PauseCR()
    {
        // Held until the chosen way has been started, so the way begins while this hold still
        // exists.
        var hold = Object.Add<PauseHold>();
        AppSettings.MenusAllowed = false;
        // Requested before the fade and awaited after it, so Enter runs only once the view is dark
        // and the load is done.
        var load = _place.Load();
        yield return FadeCR(isDark: true);
        yield return load;
        World.Tweens.FinishAll();
        // Remembered for the way back; without a rig it is false.
        bool showedHands = Hands?.IsShowingDefaultHands() == true;
        Hands?.ShowDefaultHands(true);
        _place.Enter();
        yield return null;
        SetSurroundings(0);
        Object.Find<PositionForUser>()?.SetPosition();
        var menu = PauseMenuUI.Make(_stage);
        menu.WaitsForReturn = true;
        menu.AddText(Localisation.GetText("safeSpace/text"), colour: Palette.TextSoft);
        menu.Show();
        yield return FadeCR(isDark: false);
        // The locks are lifted only for this wait. If the menu button ends it, ChosenWay stays
        // null and nothing is run after the return.
        using (UIInput.LiftLocks())
            yield return Wait.Until(() => menu.SelectionMade || PauseButtonTriggered());
        yield return Wait.RealSeconds(PauseAfterChoice);
        menu.Hide(menu.Object.Destroy);
        yield return FadeCR(isDark: true);
        SetSurroundings(Mixer.GetConfigVolumeForGroup(Mixer.Group.Environmental));
        _place.Leave();
        Object.Find<PositionForUser>()?.SetPosition();
        Hands?.ShowDefaultHands(showedHands);
        AppSettings.MenusAllowed = true;
        menu.ChosenWay?.Go();
        hold.DestroyNow();
        yield return null;
        yield return FadeCR(isDark: false);
    }

    /// <summary>Also while time stands still.</summary>
    private static IEnumerator FadeCR(bool isDark)
    {
        if (isDark)
            ScreenFade.Active?.FadeOut_PF(FadeTime);
        else
            ScreenFade.Active?.FadeIn_PF(FadeTime);
        // Waits the full time even where no ScreenFade is active.
        yield return Wait.RealSeconds(FadeTime);
    }
}
