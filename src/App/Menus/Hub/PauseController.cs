using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>
/// Opens the panel that stops everything when the learner asks for it, and closes it; and stops everything while the application
/// is in the background.
/// </summary>
public sealed class PauseController : Singleton<PauseController>, ICommand
{
    /// <summary>Seconds.</summary>
    private const float NoticeTime = 2;

    private bool _pauseViaShortcut;
    private bool _pauseViaButton;
    private PauseHold _away = null!;

    /// <summary>The learner has paused, with the panel or without, and can go on.</summary>
    public static bool IsOn => Hub.IsOpen(ApplicationUI.PanelType.HardPause) || PauseControl.IsHard;

    public static bool CanBePressed => IsOn || AppSettings.HardPauseAllowed;

    private static ApplicationUI Hub => ApplicationUI.Instance!;

    /// <summary>The learner pressed the button on the screen.</summary>
    public void Press() => _pauseViaButton = true;

    public void Invoke(Command command)
    {
        if (command == Command.Pause)
            Toggle();
    }

    protected override void OnCreate() => _away = Object.Add(new PauseHold { Kind = PauseHold.Kinds.Hard, Enabled = false });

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
            Toggle();
    }

    protected override void OnPause(bool paused) => SetForSystem(paused);

    /// <summary>Whoever takes a headset off or opens its menu does not see what happens; windows lose their focus all the time.</summary>
    protected override void OnFocus(bool focused)
    {
        if (AppSettings.Features.VR)
            SetForSystem(!focused);
    }

    private void OnShortcutRequest(ControlEvent control) => _pauseViaShortcut |= control == ControlEvent.Pause;

    private void SetForSystem(bool isAway) => _away.Enabled = isAway && (_away.Enabled || AppSettings.HardPauseAllowed);

    /// <summary>If the learner cannot pause now, they are told.</summary>
    private void Toggle()
    {
        (_pauseViaShortcut, _pauseViaButton) = (false, false);
        if (Hub.IsOpen(ApplicationUI.PanelType.HardPause))
            Hub.CloseCurrentlyOpenPanel();
        else if (AppSettings.HardPaused && !Hub.CheckIfAnyPanelIsOpen())
            PauseControl.SetHard(false); // That ends no other pause, such as that of the quiet place.
        else if (AppSettings.HardPauseAllowed)
            Hub.OpenPanel(ApplicationUI.PanelType.HardPause);
        else if (!SystemUIManager.PopupShowing)
            SystemUIManager.ShowNotification(Localisation.GetText("UnableToPause"), NoticeTime);
    }
}
