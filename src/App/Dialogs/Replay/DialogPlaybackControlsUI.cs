/*
 * Turns presses into events and shows what SetPlayingState, SetTotalTime and UpdateTime hand in;
 * it has no clock of its own. Pressing play changes nothing here until the listener answers
 * through SetPlayingState, and IsPlaying holds that answer. Build creates the controls that the
 * setters write to, so it has to run before them. Only the help is run from here: it hides the bar
 * and the captions, has the listener pause, and on closing has it go on if it was playing before.
 */
using Mirevo.Dialogs.Captions;
using Mirevo.UI;

namespace Mirevo.Dialogs.Replay;

/// <summary>
/// The bar below the replay of a conversation. It only tells what was pressed, and shows what it is told: whoever replays
/// the conversation does the rest.
/// </summary>
public sealed class DialogPlaybackControlsUI : BoxComponent
{
    private const float CaptionGap = 12;
    private const float TimeWidth = 44;

    private Icon _playIcon = null!;
    private Button _infoButton = null!;
    private Text _currentText = null!;
    private Text _totalText = null!;
    private ReplayTimeline _timeline = null!;
    private DialogUI? _help;
    private bool _wasPlayingBeforeInfo;

    public event Action? OnPlayPause;

    public event Action? OnNext;

    public event Action? OnPrevious;

    public event Action? OnRewind10;

    public event Action? OnForward10;

    public event Action? OnInfo;

    public event Action? OnChangeCamera;

    public event Action? OnClose;

    /// <summary>Opens and closes the bar, which is hidden at first.</summary>
    public DialogUI Dialog { get; private set; } = null!;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds.</summary>
    public float CurrentTime { get; private set; }

    /// <summary>Seconds.</summary>
    public float TotalTime { get; private set; }

    private static CaptionsTarget? Captions => ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID) as CaptionsTarget;

    public void SetPlayingState(bool playing)
    {
        IsPlaying = playing;
        _playIcon.Name = playing ? "pause" : "play_arrow";
    }

    /// <param name="duration">Seconds.</param>
    public void SetTotalTime(float duration)
    {
        // Marks that are already set are not rescaled. After a change of the total,
        // InitializeTimelineMarkers has to be called again, as it stores shares of the total and
        // not seconds.
        TotalTime = duration;
        ShowTimes();
    }

    /// <param name="time">Seconds.</param>
    public void UpdateTime(float time)
    {
        CurrentTime = time;
        ShowTimes();
    }

    /// <summary>Marks where turns begin. The total time has to be known.</summary>
    /// <param name="turnStartTimes">Seconds.</param>
    public void InitializeTimelineMarkers(IReadOnlyList<float> turnStartTimes) =>
        _timeline.Marks = TotalTime > 0 ? [.. turnStartTimes.Select(time => Math.Clamp(time / TotalTime, 0, 1))] : [];

    public void ClearTimelineMarkers() => _timeline.Marks = [];

    /// <summary>Forgets what played.</summary>
    public void Initialize()
    {
        SetPlayingState(false);
        (CurrentTime, TotalTime) = (0, 0);
        ShowTimes();
    }

    /// <summary>Minutes and seconds, such as 01:15.</summary>
    internal static string Write(float seconds) => $"{(int)(seconds / 60):00}:{(int)(seconds % 60):00}";

    protected override void Build()
    {
        var row = Object.Add<Row>();
        (row.Padding, row.Spacing) = (Metrics.StripPadding, Space.Hair);
        Object.Add<Background>().Surface = Surface.Strip;
        this.Sized(Metrics.ScreenWidth - 2 * Metrics.MarginX, Metrics.Strip).Pin(Anchor.Bottom, y: Metrics.MarginY);

        // The event is read inside the lambda, at the moment of the press, so listeners that
        // subscribe after Build are reached too. The other buttons do the same.
        AddIcon("skip_previous", "replay/previous", () => OnPrevious?.Invoke());
        AddJump("fast_rewind", "replay/back", () => OnRewind10?.Invoke(), isForward: false);
        var play = this.AddIconButton("play_arrow", "replay/playPause", () => OnPlayPause?.Invoke(), ControlStyle.Primary);
        // SetPlayingState later swaps the name of this icon, so it is looked up once here, even if
        // it is inactive at the time.
        _playIcon = play.Sized(Metrics.Strip, Metrics.Button).Object.FindInChildren<Icon>(inactive: true)!;
        AddJump("fast_forward", "replay/on", () => OnForward10?.Invoke(), isForward: true);
        AddIcon("skip_next", "replay/next", () => OnNext?.Invoke());

        this.AddChild<Box>("Gap").Sized(width: Space.Tiny);
        _currentText = this.AddText("", TypeStyle.LabelSmall).Sized(width: TimeWidth);
        _timeline = this.AddChild<ReplayTimeline>().Grow();
        _totalText = this.AddText("", TypeStyle.BodySmall, Palette.TextSoft).Sized(width: TimeWidth);
        _totalText.Align = Align.End;
        this.AddChild<Box>("Gap").Sized(width: Space.Tiny);

        AddIcon("videocam", "replay/changeView", () => OnChangeCamera?.Invoke());
        _infoButton = AddIcon("help", "replay/help/title", ToggleInfo);
        AddIcon("close", "replay/close", () => OnClose?.Invoke());
        Dialog = Object.Add<DialogUI>();
        // Has to come last, because it writes to the play icon, both time texts and the timeline
        // made above.
        Initialize();
    }

    /// <summary>
    /// Lifts the captions above the bar: its margin from the bottom, its height and a gap.
    /// OnDisable puts them back, so the two have to stay a pair.
    /// </summary>
    protected override void OnEnable() =>
        Captions?.Adjust2DPosition(new Vector2(0, Metrics.MarginY + Metrics.Strip + CaptionGap));

    protected override void OnDisable() => Captions?.ResetPositionToOriginal();

    private Button AddIcon(string icon, string term, Action whenPressed) =>
        this.AddIconButton(icon, term, whenPressed, ControlStyle.Bare);

    /// <summary>
    /// The 10 stands on the outer side of the arrow: after the icon for going back, before it for
    /// going on. The number is only a label; the length of the jump is set in
    /// DialogPlaybackNavigationHandler.
    /// </summary>
    private void AddJump(string icon, string term, Action whenPressed, bool isForward)
    {
        var button = this.AddButton(ControlStyle.Bare, whenPressed).Sized(height: Metrics.Button);
        var row = button.Object.Add<Row>();
        (row.Padding, row.Align) = (new Edges(Space.Tiny, 0), Align.Centre);
        if (isForward)
            button.AddText("10", TypeStyle.LabelSmall);
        button.AddIcon(icon);
        if (!isForward)
            button.AddText("10", TypeStyle.LabelSmall);
        button.Term = term;
        button.Object.Add<Tooltip>();
    }

    /// <summary>
    /// Both times are cut to whole seconds, not rounded, so 59.9 shows as 00:59. Minutes run on
    /// past the hour: 3725 seconds show as 62:05.
    /// </summary>
    private void ShowTimes()
    {
        (_currentText.Value, _totalText.Value) = (Write(CurrentTime), Write(TotalTime));
        // Without a total there is nothing to divide by. Otherwise 30 of 120 seconds give a share
        // of 0.25.
        if (TotalTime > 0)
            _timeline.Share = CurrentTime / TotalTime;
    }

    private void ToggleInfo()
    {
        // Built at the first press and then kept. It is added to the parent, not to the bar,
        // because the bar is hidden while the help is open.
        _help ??= ReplayHelp.AddTo(Object.Parent!.Box());
        if (_help.Visible)
            HideInfo();
        else
            ShowInfo(_help);
        // Raised when this button opens the help and when it closes it, but not when the help is
        // closed by its own answer.
        OnInfo?.Invoke();
    }

    /// <summary>The replay waits meanwhile.</summary>
    private void ShowInfo(DialogUI help)
    {
        // Locked until the help has finished appearing, so that a second press cannot start hiding
        // it halfway. HideInfo does the same for the way back.
        _infoButton.IsInteractable = false;
        // Has to be stored before the event below, since the listener answers that with
        // SetPlayingState(false) and IsPlaying is lost.
        _wasPlayingBeforeInfo = IsPlaying;
        if (IsPlaying)
            OnPlayPause?.Invoke();
        help.OnSelection(selection =>
        {
            if (selection == "0")
                HideInfo();
        });
        help.Show(() => _infoButton.IsInteractable = true);
        Dialog.Hide();
        Captions?.TemporarilyHide();
    }

    private void HideInfo()
    {
        _infoButton.IsInteractable = false;
        _help!.Hide(() => _infoButton.IsInteractable = true);
        Dialog.Show();
        Captions?.ShowIfBeingUsed();
        // The event only toggles, so it is raised just when the replay stands still; if it were
        // already playing, this would pause it.
        if (_wasPlayingBeforeInfo && !IsPlaying)
            OnPlayPause?.Invoke();
    }
}
