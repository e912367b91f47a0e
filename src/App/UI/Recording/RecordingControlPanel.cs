using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Recording;

namespace Mirevo.UI.Recording;

/// <summary>
/// The button with which learners begin and end a spoken answer, and how well they are heard meanwhile. It records nothing
/// itself: whoever shows it listens to <see cref="OnStateChange"/>.
/// </summary>
public sealed class RecordingControlPanel : AnswerPanel
{
    /// <summary>As high as the meter, which the countdown takes the place of.</summary>
    private const float MeterHeight = 64;

    /// <summary>Seconds in which the button rests: a second press may still mean the start.</summary>
    private const float Rest = 1;

    private Routine? _countdown;
    private Button _toggle = null!;
    private Icon _toggleIcon = null!;
    private Group _meter = null!;
    private Text _count = null!;
    private Row _live = null!;
    private ProgressBar _progress = null!;
    private bool _skipsCountdown;
    private double _start;

    public enum States
    {
        Wait,
        Countdown,
        Recording,
        Stopped,
        Skipped,
    }

    /// <summary>The number from which the panel's own countdown counts, one a second.</summary>
    public int CountdownTime { get; set; } = 3;

    /// <summary>False where another countdown shows the numbers.</summary>
    public bool ShowsCountdown { get; set; } = true;

    public States State { get; private set; }

    /// <summary>Started and stopped by whoever records.</summary>
    public RecordingMeterUI RecordingMeter { get; private set; } = null!;

    /// <summary>The button shows that a press ends the recording.</summary>
    public bool IsRecording { get; private set; }

    /// <summary>Told of each change, when the new state already holds.</summary>
    public event Action<States>? OnStateChange;

    /// <summary>Makes the panel ready for a new answer.</summary>
    /// <param name="immediateRecordingStart">The owner starts the recording without a press.</param>
    public void Setup(bool immediateRecordingStart, bool hideRecordingButton, bool skipCountdown)
    {
        EndCountdown();
        IsRecording = immediateRecordingStart;
        ShowToggle(immediateRecordingStart);
        _skipsCountdown = skipCountdown;
        Enter(States.Wait);
        _toggle.Object.ActiveSelf = !hideRecordingButton;
    }

    /// <summary>Whatever the recording needs is still on its way.</summary>
    public void SetToSetupState()
    {
        _toggle.Label.Value = Localisation.GetText("settingUp");
        _toggle.IsInteractable = false;
    }

    public void ClearSetupState()
    {
        _toggle.IsInteractable = true;
        ShowToggle(IsRecording);
    }

    public void OverrideStateToRecording()
    {
        EndCountdown();
        IsRecording = true;
        ShowToggle(isRecording: true);
        Enter(States.Recording);
    }

    public void OverrideStateToStopped() => Enter(States.Stopped);

    public void StopRecording() => Enter(States.Stopped);

    public void SkipRecording() => Enter(States.Skipped);

    protected override void Build()
    {
        base.Build();
        // Free, so that the instruction does not wrap anew when the sign comes.
        _live = this.AddRow(Space.Tiny).Pin(Anchor.TopRight, Space.Wide, Space.Normal);
        _live.Box.IsFree = true;
        _live.AddChild<LiveSign>();
        _live.AddText(Localisation.GetText("recordingNow"), TypeStyle.Label);
        _live.Object.ActiveSelf = false;

        var row = this.AddRow(Space.Normal);
        var area = row.AddChild<Box>("Meter").Sized(height: MeterHeight).Grow();
        _meter = area.AddChild<Group>().Fill();
        RecordingMeter = _meter.AddChild<RecordingMeterUI>().FillAlong(Anchor.Left);
        _count = area.AddText("", TypeStyle.Number, Palette.Accent).Pin(Anchor.Left);
        _toggle = row.AddButton("", Toggle, ControlStyle.Primary, "mic");
        _toggleIcon = _toggle.Object.FindInChildren<Icon>(inactive: true)!;
        AddProgress();
        ShowToggle(isRecording: false);
    }

    protected override void Update()
    {
        ShowIfLive();
        _progress.Object.ActiveSelf = RecordingMeter.IsTiming;
        _progress.Share = RecordingMeter.Share;
    }

    /// <summary>How much of the time is over, along the lower edge.</summary>
    private void AddProgress()
    {
        var edge = this.AddChild<Mask>("Progress").Fill();
        (edge.Radius, edge.Box.IsFree) = (Radius.Panel, true);
        _progress = edge.AddChild<ProgressBar>().FillAlong(Anchor.Bottom);
    }

    private void Toggle()
    {
        if (State == States.Countdown || (State == States.Recording && World.Clock.Time - _start < Rest))
            return;
        if (State == States.Recording)
        {
            IsRecording = false;
            ShowToggle(isRecording: false);
            Enter(States.Stopped);
            return;
        }
        IsRecording = true;
        ShowToggle(isRecording: true);
        _countdown = StartRoutine(CountdownCR());
    }

    private IEnumerator CountdownCR()
    {
        State = States.Countdown;
        OnStateChange?.Invoke(State);
        if (!_skipsCountdown)
        {
            _meter.Opacity = ShowsCountdown ? 0 : 1;
            for (int count = CountdownTime; count > 0; count--)
            {
                _count.Value = ShowsCountdown ? $"{count}" : "";
                yield return Wait.Seconds(1);
            }
            ShowMeter();
        }
        yield return Wait.EndOfFrame;
        _countdown = null;
        Enter(States.Recording);
    }

    /// <summary>A countdown that still runs leads nowhere from here on.</summary>
    private void Enter(States state)
    {
        EndCountdown();
        (State, _start) = (state, World.Clock.Time);
        ShowIfLive();
        OnStateChange?.Invoke(state);
    }

    /// <summary>In a pause or without a microphone, nothing is recorded.</summary>
    private void ShowIfLive() => _live.Object.ActiveSelf =
        State == States.Recording && !AppSettings.HardPaused && MVMicrophone.Instance is not { MicrophoneAccessError: true };

    private void EndCountdown()
    {
        _countdown?.Stop();
        _countdown = null;
        ShowMeter();
    }

    private void ShowMeter() => (_count.Value, _meter.Opacity) = ("", 1);

    private void ShowToggle(bool isRecording)
    {
        _toggle.Label.Value = Localisation.GetText(isRecording ? "stopRecording" : "startRecording");
        _toggleIcon.Name = isRecording ? "stop" : "mic";
    }
}
