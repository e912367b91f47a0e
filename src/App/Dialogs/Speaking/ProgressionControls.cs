using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Shortcuts;
using Mirevo.UI;

namespace Mirevo.Dialogs.Speaking;

/// <summary>
/// Buttons to go back, pause and go on. They are there while a unit plays something that listens to
/// <see cref="OnProgressionUserRequest"/>, and no panel lies over it.
/// </summary>
public sealed class ProgressionControls : BoxComponent, ICommand
{
    private Row _strip = null!;
    private Button _rewind = null!;
    private Icon _pause = null!;
    private Button _fastForward = null!;

    /// <summary>Whoever plays something moves it.</summary>
    public static event Action<ControlEvent>? OnProgressionUserRequest
    {
        add => Requests.Current.Listeners += value;
        remove => Requests.Current.Listeners -= value;
    }

    /// <summary>Off, content keeps the buttons hidden; keys and controllers still do the same.</summary>
    public static bool ShowControls { get => Requests.Current.ShowControls; set => Requests.Current.ShowControls = value; }

    public bool Visible => _strip.Object.ActiveSelf;

    private static bool CanShow => Requests.Current is { Listeners: not null, ShowControls: true }
        && StepSequencer.Instance is { InsideContent: true }
        && (!AppSettings.HardPaused || PauseControl.IsHard) // In another pause, the learner may be in another place.
        && PopupLayers.Of(World.Current).Top == PopupUI.Layers.Default;

    /// <summary>Content ended in the middle: nobody of it listens any longer.</summary>
    public static void UnsubscribeAll() => (Requests.Current.Listeners, Requests.Current.ShowControls) = (null, true);

    public static void GenerateEvent(ControlEvent controlEvent) => Requests.Current.Listeners?.Invoke(controlEvent);

    public void Invoke(Command command)
    {
        if (!Visible || AppSettings.SoftPaused)
            return;
        if (command == Command.Forward)
            GenerateEvent(ControlEvent.FastForward);
        else if (command == Command.Rewind)
            GenerateEvent(ControlEvent.Rewind);
    }

    protected override void Build()
    {
        _strip = this.AddRow(Space.Hair).Pin(Anchor.Bottom, y: Metrics.MarginY);
        _strip.Padding = Metrics.StripPadding;
        _strip.Object.Add<Background>().Surface = Surface.Strip;
        _rewind = AddButton("fast_rewind", "progression/back", static () => GenerateEvent(ControlEvent.Rewind));
        _pause = AddButton("pause", "progression/pause", static () => PauseControl.SetHard(!PauseControl.IsHard))
            .Object.FindInChildren<Icon>(inactive: true)!;
        _fastForward = AddButton("fast_forward", "progression/on", static () => GenerateEvent(ControlEvent.FastForward));
        _strip.Object.ActiveSelf = false;
    }

    protected override void OnEnable()
    {
        CommandsCentre.RegisterCommandReceiver(this);
        ShortcutController.OnShortcutRequest += Follow;
    }

    protected override void Update()
    {
        bool canShow = CanShow;
        if (Visible != canShow)
            _strip.Object.ActiveSelf = canShow;
        _pause.Name = AppSettings.HardPaused ? "play_arrow" : "pause";
        _rewind.IsInteractable = _fastForward.IsInteractable = !AppSettings.HardPaused;
    }

    protected override void OnDisable()
    {
        CommandsCentre.UnregisterCommandReceiver(this);
        ShortcutController.OnShortcutRequest -= Follow;
    }

    private Button AddButton(string icon, string term, Action whenPressed) =>
        _strip.AddIconButton(icon, term, whenPressed, ControlStyle.Bare);

    /// <summary>The learner used a key, or the stick of a controller.</summary>
    private void Follow(ControlEvent controlEvent)
    {
        if ((Visible || !ShowControls) && controlEvent is ControlEvent.FastForward or ControlEvent.Rewind)
            GenerateEvent(controlEvent);
    }

    private sealed class Requests
    {
        public static Requests Current => Stay.InUnit.Get<Requests>();

        public Action<ControlEvent>? Listeners { get; set; }

        public bool ShowControls { get; set; } = true;
    }
}
