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
    private PauseHold _hold = null!;
    private bool _isLeaving;

    /// <summary>From the first fade until the learner is back.</summary>
    public bool AlreadyActive => _hold.Enabled;

    /// <param name="onDeactivate">Called when the learner is back.</param>
    public void ActivateSafeSpace(Action onDeactivate)
    {
        if (AlreadyActive)
            return;
        _hold.Enabled = true;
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
        _hold = Object.Add(new PauseHold { Kind = PauseHold.Kinds.Hard, Enabled = false });
        _place = Object.GetOrAdd<QuietPlace>();
        _stage = Object.FindInChildren<DialogStage>()!;
    }

    private IEnumerator ActivateCR()
    {
        AppSettings.MenusAllowed = false;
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
        AppSettings.MenusAllowed = true;
        _deactivateAction?.Invoke();
        (_hold.Enabled, _isLeaving) = (false, false);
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
