using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>
/// Stops everything when the learner asks for it, with its panel in front, or when the application goes to the background;
/// and lets it go on.
/// </summary>
public sealed class PauseController : Singleton<PauseController>, ICommand
{
    /// <summary>Seconds.</summary>
    private const float NoticeTime = 2;

    private bool _pauseViaShortcut;
    private bool _pauseViaButton;
    private bool _isPausedByLeaving;

    /// <summary>The panel of a pause is open, or on its way out.</summary>
    public bool MenuShowing { get; private set; }

    public bool CanBePressed => (AppSettings.HardPauseAllowed && !IsJournalOpen) || (AppSettings.HardPaused && AppSettings.CanCancelHardPause);

    private static ApplicationUI Hub => ApplicationUI.Instance!;

    private static bool IsJournalOpen => Hub.IsOpen(ApplicationUI.PanelType.Journal);

    /// <summary>The learner pressed the button on the screen.</summary>
    public void Press() => _pauseViaButton = true;

    /// <summary>Stops everything or lets it go on, if that is allowed now; if not, the learner is told.</summary>
    public void HardPause(bool state)
    {
        (_pauseViaShortcut, _pauseViaButton) = (false, false);
        if ((state && !AppSettings.HardPauseAllowed) || IsJournalOpen)
        {
            if (!SystemUIManager.PopupShowing)
                SystemUIManager.ShowNotification(Localisation.GetText("UnableToPause"), NoticeTime);
            return;
        }
        if (state ? MenuShowing : !AppSettings.CanCancelHardPause)
            return;
        CollapsibleMenu.CloseAny();
        bool isDone = MenuActions.SetHardPauseState(state);
        if (state)
            MenuShowing = isDone && Hub.OpenPanel(ApplicationUI.PanelType.HardPause);
        else
            Hub.Hide(ApplicationUI.PanelType.HardPause, () => MenuShowing = false);
    }

    public void Invoke(Command command)
    {
        if (command == Command.Pause)
            HardPause(!AppSettings.HardPaused);
    }

    protected override void OnEnable()
    {
        CommandsCentre.RegisterCommandReceiver(this);
        ShortcutController.OnShortcutRequest += OnShortcutRequest;
    }

    protected override void OnDisable()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        ShortcutController.OnShortcutRequest -= OnShortcutRequest;
    }

    protected override void Update()
    {
        if (_pauseViaShortcut || _pauseViaButton || MVInput.Current?.GetDown(ButtonType.One, HandType.Left) == true)
            HardPause(!AppSettings.HardPaused);
    }

    protected override void OnPause(bool paused) => SetForSystem(paused);

    /// <summary>Whoever takes a headset off or opens its menu does not see what happens; windows lose their focus all the time.</summary>
    protected override void OnFocus(bool focused)
    {
        if (AppSettings.Features.VR)
            SetForSystem(!focused);
    }

    private void OnShortcutRequest(ControlEvent control) => _pauseViaShortcut |= control == ControlEvent.Pause;

    /// <summary>Coming back ends only the pause that leaving began: not the learner's own, nor one behind an error.</summary>
    private void SetForSystem(bool isAway)
    {
        if (isAway && AppSettings.HardPauseAllowed)
            _isPausedByLeaving = MenuActions.SetHardPauseState(true, showGhostHands: false);
        else if (!isAway && _isPausedByLeaving)
        {
            _isPausedByLeaving = false;
            MenuActions.SetHardPauseState(false);
        }
    }
}
