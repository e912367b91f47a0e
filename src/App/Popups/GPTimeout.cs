namespace Mirevo.Popups;

/// <summary>Closes a popup after a while, where a click does so, too. Pauses hold the countdown.</summary>
public sealed class GPTimeout : Component
{
    private float _countdown;
    private int _shown = -1;

    /// <summary>Seconds, where the node does not say how many.</summary>
    public required float PopupDuration { get; set; }

    public required ProgressRing Ring { get; init; }

    public required Text CountdownText { get; init; }

    private GenericPopupSequence Popup => Object.Get<GenericPopupSequence>();

    protected override void OnStart()
    {
        PopupDuration = Popup.TimeoutDuration ?? PopupDuration;
        _countdown = PopupDuration;
    }

    protected override void Update()
    {
        if (AppSettings.SoftPaused)
            return;
        _countdown = Math.Max(0, _countdown - World.Clock.Delta);
        Ring.Share = _countdown / PopupDuration;
        int seconds = (int)MathF.Round(_countdown);
        if (seconds != _shown)
            CountdownText.Value = $"{seconds}";
        _shown = seconds;
        if (_countdown > 0)
            return;
        if (Popup.DialogUI.ClickToContinue)
            Popup.DialogUI.Interrupted = true;
        else if (Object.Find<GPPromptHandler>() is not null)
            Popup.CloseAndLeave("exit");
    }
}
