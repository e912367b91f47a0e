using Mirevo.SceneStaging.Slides;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Activities.Answers;

/// <summary>While the learner presents slides: the time, the page, and the end, on a strip that leaves the audience in sight.</summary>
public sealed class SlidesRecordingUI : BoxComponent
{
    private const float BarWidth = 176;

    private Text _time = null!;
    private Text _limit = null!;
    private ProgressBar _progress = null!;
    private double _start;
    private float _maxTime;

    public DialogUI Dialog { get; private set; } = null!;

    /// <summary>The learner has said it all.</summary>
    public Signal Finished { get; } = new();

    /// <param name="maxTime">Seconds.</param>
    public void StartTimer(float maxTime)
    {
        (_start, _maxTime) = (World.Clock.Time, maxTime);
        _limit.Value = Localisation.GetText("voiceTimerOf").Replace("{time}", RecordingMeterUI.Write(maxTime));
    }

    protected override void Build()
    {
        var row = Object.Add<Row>();
        (row.Spacing, row.Padding) = (Space.Small, new Edges(Space.Normal, Metrics.StripPadding, Metrics.StripPadding, Metrics.StripPadding));
        Object.Add<Background>().Surface = Surface.Strip;
        this.Pin(Anchor.Bottom, y: Metrics.MarginY);
        this.AddChild<LiveSign>();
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
        _progress.Share = _maxTime > 0 ? Math.Min(1, seconds / _maxTime) : 0;
    }
}
