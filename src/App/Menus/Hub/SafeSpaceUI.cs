using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging;
using Mirevo.UI;
using Mirevo.UI.Placement;

namespace Mirevo.Menus.Hub;

/// <summary>Takes the learner from a pause to a quiet place with a text that helps to breathe, and back.</summary>
public sealed class SafeSpaceUI : Singleton<SafeSpaceUI>
{
    private const float FadeTime = 0.5f;

    /// <summary>Seconds for a fade and the sound that goes with it.</summary>
    private const float FadePause = 0.6f;

    private const float Width = 400;

    private QuietPlace _place = null!;
    private DialogStage _stage = null!;
    private DialogUI? _safeSpaceDialog;
    private Action? _deactivateAction;
    private bool _isLeaving;

    /// <summary>From the first fade until the learner is back.</summary>
    public bool AlreadyActive { get; private set; }

    /// <param name="onDeactivate">Called when the learner is back.</param>
    public void ActivateSafeSpace(Action onDeactivate)
    {
        if (AlreadyActive)
            return;
        AlreadyActive = true;
        _deactivateAction = onDeactivate;
        StartRoutine(ActivateCR());
    }

    /// <summary>Only once the learner can read the text.</summary>
    public void DeactivateSafeSpace()
    {
        if (_safeSpaceDialog is not { Visible: true } || _isLeaving)
            return;
        _isLeaving = true;
        StartRoutine(DeactivateCR());
    }

    protected override void OnCreate()
    {
        _place = Object.GetOrAdd<QuietPlace>();
        _stage = Object.FindInChildren<DialogStage>()!;
    }

    private static void SetFree(bool state) => (AppSettings.CanCancelHardPause, ApplicationUI.Instance!.AllowUIMenus) = (state, state);

    private IEnumerator ActivateCR()
    {
        SetFree(false);
        var load = _place.Load();
        ScreenFade.Active?.FadeOut_PF(FadeTime);
        yield return Wait.RealSeconds(FadePause);
        yield return load;
        _place.Enter();
        Object.Find<PositionForUser>()?.SetPosition();
        ScreenFade.Active?.FadeIn_PF(FadeTime);
        yield return Wait.RealSeconds(FadePause);
        _safeSpaceDialog = MakeDialog();
        _safeSpaceDialog.Show();
    }

    private IEnumerator DeactivateCR()
    {
        _safeSpaceDialog!.Hide(_safeSpaceDialog.Object.Destroy);
        yield return Wait.RealSeconds(FadeTime);
        ScreenFade.Active?.FadeOut_PF(FadeTime);
        yield return Wait.RealSeconds(FadePause);
        _place.Leave();
        Object.Find<PositionForUser>()?.SetPosition();
        ScreenFade.Active?.FadeIn_PF(FadeTime);
        yield return Wait.RealSeconds(FadePause);
        SetFree(true);
        (AlreadyActive, _isLeaving) = (false, false);
        _deactivateAction?.Invoke();
    }

    /// <summary>Low, so that the view stays free.</summary>
    private DialogUI MakeDialog()
    {
        var dialog = _stage.AddDialog<DialogUI>("Quiet place", Width);
        dialog.Stage = null;
        dialog.Pin(Anchor.Bottom, y: Metrics.MarginY);
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs("safeSpace/title", "safeSpace/text", "safeSpace/leave");
        dialog.OnSelection(_ => DeactivateSafeSpace());
        return dialog;
    }
}
