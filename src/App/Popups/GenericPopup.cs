using Mirevo.StepGraph;

namespace Mirevo.Popups;

/// <summary>Tells or asks the learner something.</summary>
public sealed class GenericPopup : PopupNode
{
    private bool _wasShown;

    /// <summary>Seconds after which the popup goes on by itself, where a click does so, too, or where it listens for phrases.</summary>
    public float? TimeoutDuration { get; set; }

    /// <summary>A click beside all buttons goes on through "exit", as any click does without buttons.</summary>
    public bool ClickToContinue { get; set; }

    /// <summary>Passes over itself from the second time on.</summary>
    public bool ShowOnce { get; set; }

    /// <summary>Entered by "reentry", the popup remembers what was chosen since it was last entered by "enter".</summary>
    public override IEnumerable<string> Inputs => ["enter", "reentry"];

    public override IEnumerable<string> Outputs =>
        Buttons.Count == 0 || ClickToContinue || ShowOnce || TimeoutDuration is not null ? base.Outputs.Union(["exit"]) : base.Outputs;

    /// <summary>The way out once everything was chosen.</summary>
    public override IEnumerable<string> OptionalOutputs => Look is { RemembersButtons: true } ? ["exit"] : [];

    public override IEnumerable<string> Terms => base.Terms.Concat(OwnButtons.Select(id => $"{TranslationID}/{id}"));

    public override IEnumerable<string> Problems =>
        Look is { RemembersButtons: true } && !ButtonPorts.Any(LeadsBack) ? ["it remembers buttons, and none leads back to its port \"reentry\""]
        : RunsOut && FindLink("exit") is null ? ["all its buttons lead back to it, and port \"exit\" leads nowhere"]
        : base.Problems;

    protected override Type Template => typeof(GenericPopupTemplate);

    private GenericPopupTemplate? Look => Prefab as GenericPopupTemplate;

    /// <summary>A popup that remembers what was chosen ends up without any button.</summary>
    private bool RunsOut => Look is { RemembersButtons: true, ShowReentryIcon: false }
        && ButtonPorts.All(LeadsBack);

    private IEnumerable<string> ButtonPorts => Buttons.Select(static (_, number) => PopupSequence.PortOf(number));

    private bool HasButtons => Buttons.Count > 0 || Look is { Buttons.Count: > 0 };

    /// <summary>Those that the template adds.</summary>
    private IEnumerable<string> OwnButtons =>
    [
        .. (Look?.Buttons ?? []).Select(static button => button.ID),
        .. Look is { HasRandomButton: true } ? ["random"] : Array.Empty<string>(),
        .. RunsOut && Look!.AddExitButton ? ["exit"] : Array.Empty<string>(),
    ];

    public override void OnEnter()
    {
        base.OnEnter();
        if (ShowOnce && _wasShown)
        {
            OnExit("exit");
            return;
        }
        _wasShown = true;
        var pressed = Stay.InUnit.Get<PressedButtons>();
        if (InputPortName == "enter" || !pressed.ContainsKey(this))
            pressed[this] = [];
        if (ShowPopup<GenericPopupSequence>() is not { } popup)
            return;
        popup.ButtonPressedIDs = pressed[this];
        popup.TimeoutDuration = TimeoutDuration;
        popup.ClickToContinue = !HasButtons;
        if (ClickToContinue && HasButtons)
            popup.Object.GetOrAdd<GPPromptHandler>();
        if (TimeoutDuration is { } seconds && (ClickToContinue || !HasButtons) && Look is { Countdown: null, Voice: GenericPopupTemplate.VoiceAnswer.None } look)
            look.AddCountdown(popup.Object, popup.DialogUI, seconds);
    }

    private bool LeadsBack(string port)
    {
        var seen = new HashSet<MVNode>();
        var waiting = new Stack<Link?>([FindLink(port)]);
        while (waiting.TryPop(out var link))
        {
            if (link?.Other == this && link.OtherPort == "reentry")
                return true;
            if (link is null || link.Other == this || !seen.Add(link.Other))
                continue;
            foreach (string next in link.Other.Outputs.Concat(link.Other.OptionalOutputs))
                waiting.Push(link.Other.FindLink(next));
        }
        return false;
    }

    /// <summary>A unit that begins again, or at a checkpoint, knows none of them.</summary>
    private sealed class PressedButtons : Dictionary<GenericPopup, List<string>>;
}
