namespace Mirevo.Popups;

/// <summary>Tells or asks the learner something.</summary>
public sealed class GenericPopup : PopupNode
{
    private readonly List<string> _buttonPressedIDs = [];
    private bool _wasShown;

    /// <summary>Seconds after which the popup closes by itself, for templates with a countdown or phrases.</summary>
    public float? TimeoutDuration { get; set; }

    /// <summary>A click anywhere goes on.</summary>
    public bool ClickToContinue { get; set; }

    /// <summary>Passes over itself from the second time on.</summary>
    public bool ShowOnce { get; set; }

    /// <summary>Entered by "reentry", the popup remembers what was chosen since it was last entered by "enter".</summary>
    public override IEnumerable<string> Inputs => ["enter", "reentry"];

    public override IEnumerable<string> Outputs =>
        Buttons.Count == 0 || ShowOnce || TimeoutDuration is not null || RunsOut ? base.Outputs.Union(["exit"]) : base.Outputs;

    /// <summary>Once everything was chosen, there is only the way out.</summary>
    public override IEnumerable<string> Terms =>
        RunsOut && Look!.AddExitButton ? [.. base.Terms, $"{TranslationID}/exit"] : base.Terms;

    public override IEnumerable<string> Problems => CanBeLeft ? [] : ["nobody can leave a popup without buttons, countdown or click"];

    private GenericPopupTemplate? Look => Prefab as GenericPopupTemplate;

    private bool RunsOut => Look is { RemembersButtons: true, ShowReentryIcon: false };

    private bool CanBeLeft => Buttons.Count > 0 || ClickToContinue || TimeoutDuration is not null
        || Look is null or { Buttons.Count: > 0 } or { Countdown: not null } or { ClosesOnClick: true };

    public override void OnEnter()
    {
        base.OnEnter();
        if (ShowOnce && _wasShown)
        {
            OnExit("exit");
            return;
        }
        _wasShown = true;
        if (InputPortName == "enter")
            _buttonPressedIDs.Clear();
        if (ShowPopup<GenericPopupSequence>() is not { } popup)
            return;
        popup.ButtonPressedIDs = _buttonPressedIDs;
        popup.TimeoutDuration = TimeoutDuration;
        popup.ClickToContinue = ClickToContinue;
    }
}
