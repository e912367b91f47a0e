/*
 * Shows the running time, the limit and a stop button while slides are presented. StartTimer sets
 * the zero point and the limit, Update redraws the time and bar from the world's clock, and
 * ShowState switches between the normal look and the one without a microphone. The strip stops
 * nothing by itself: the button raises Finished, and whoever listens ends the take.
 */
using Mirevo.SceneStaging.Slides;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Answers;

/// <summary>While the learner presents slides: the time, the page, and the end, on a strip that leaves the audience in sight.</summary>
public sealed class SlidesRecordingUI : BoxComponent
{
    private const float BarWidth = 176;

    private LiveSign _live = null!;
    private Text _time = null!;
    private Text _limit = null!;
    private ProgressBar _progress = null!;
    private double _start;
    private float _maxTime;
    /// <summary>
    /// The state that is on display. Update compares with it, so that ShowState runs on a change
    /// and not in each frame.
    /// </summary>
    private bool _isHeard = true;

    public DialogUI Dialog { get; private set; } = null!;

    /// <summary>The learner has said it all.</summary>
    public Signal Finished { get; } = new();

    /// <param name="maxTime">Seconds.</param>
    public void StartTimer(float maxTime)
    {
        (_start, _maxTime) = (World.Clock.Time, maxTime);
        // The limit's text is written only in ShowState, so it has to run after _maxTime is set,
        // even if the microphone's state is the same.
        ShowState(_isHeard);
    }

    protected override void Build()
    {
        var row = Object.Add<Row>();
        (row.Spacing, row.Padding) = (Space.Small, new Edges(Space.Normal, Metrics.StripPadding, Metrics.StripPadding, Metrics.StripPadding));
        Object.Add<Background>().Surface = Surface.Strip;
        this.Pin(Anchor.Bottom, y: Metrics.MarginY);
        _live = this.AddChild<LiveSign>();
        _time = this.AddText("", TypeStyle.Heading);
        _limit = this.AddText("", colour: Palette.TextSoft);
        _progress = this.AddChild<ProgressBar>().Sized(BarWidth);
        this.AddChild<SlidesControlUI>();
        this.AddButton(Localisation.GetText("stopRecording"), Finished.Raise, ControlStyle.Primary, "stop");
        Dialog = Object.Add<DialogUI>();
    }

    protected override void Update()
    {
        float seconds = (float)(World.Clock.Time - _start);
        _time.Value = RecordingMeterUI.Write(seconds);
        // After 30 of 120 seconds the bar stands at 0.25, and past the limit it stays full. A
        // limit of 0 or less leaves it empty and avoids the division.
        _progress.Share = _maxTime > 0 ? Math.Min(1, seconds / _maxTime) : 0;
        // Only a reported access error counts as not heard. As long as there is no microphone
        // instance, the learner counts as heard.
        bool isHeard = MVMicrophone.Instance is not { MicrophoneAccessError: true };
        if (isHeard != _isHeard)
            ShowState(isHeard);
    }

    /// <summary>Without a microphone, the reason stands in place of the time that is left.</summary>
    private void ShowState(bool isHeard)
    {
        _isHeard = isHeard;
        _live.Object.ActiveSelf = _progress.Object.ActiveSelf = isHeard;
        _limit.Value = isHeard
            ? Localisation.GetText("voiceTimerOf").Replace("{time}", RecordingMeterUI.Write(_maxTime))
            : Localisation.GetText("voiceMicrophoneGone");
        _limit.Colour = isHeard ? Palette.TextSoft : Palette.Negative;
        // Sent after the text is set, because the event carries that text. It goes out when access
        // is lost, and again if the timer is started while it is still missing.
        if (!isHeard)
            EventsManager.Broadcast(new NotHeardEvent(_limit.Value));
    }
}
