/*
 * Shows the progress of a unit and picks what stands at the end of its line: share, tick, gauge,
 * ready label or download sign. Build makes all of these once. The owner then only sets State, and
 * each change of it runs ShowState, which switches them on and off.
 */
namespace Mirevo.Selection.Cards;

/// <summary>The foot of a small card: how far the learner has come or, while the unit comes, how much of it is here.</summary>
public sealed class SmallUnitState : BoxComponent
{
    private ProgressBarUI _progress = null!;
    private Text _share = null!;
    private Icon _done = null!;
    private GaugeUI _gauge = null!;
    private Row _ready = null!;
    private StatusUI _status = null!;

    /// <summary>Free to be set in each frame.</summary>
    public UnitState State
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowState();
        }
    }

    protected override void Build()
    {
        Object.Add<Column>();
        _progress = this.AddChild<ProgressBarUI>();
        _share = _progress.Line.AddText("", TypeStyle.LabelSmall);
        _done = _progress.Line.AddIcon("check_circle", Metrics.IconSmall + 2, Palette.Positive);
        _gauge = _progress.Line.AddChild<GaugeUI>();
        _ready = _progress.Line.AddLabel("check_circle", Localisation.GetText("unit/ready"), Palette.Accent);
        _status = _progress.Line.AddChild<StatusUI>();
    }

    private void ShowState()
    {
        // A running download, even at 0, outranks the Download status, so the gauge takes the
        // place of the sign.
        bool isLoading = State.Downloaded is not null, mustCome = !isLoading && State.Status == StatusUI.Status.Download;
        // Share and tick both need this and part at exactly 100: 99.6 is written as 100 but does
        // not get the tick yet.
        bool isPlayed = !isLoading && !mustCome && !State.IsFresh;
        _progress.Percentage = State.Percentage;
        _share.Value = Localisation.WritePercent(MathF.Round(State.Percentage));
        _share.Object.ActiveSelf = isPlayed && State.Percentage < 100;
        _done.Object.ActiveSelf = isPlayed && State.Percentage >= 100;
        _gauge.Object.ActiveSelf = isLoading;
        // Cut off, not rounded, so 0.999 gives 99. Without a download it is 0 on a hidden gauge.
        _gauge.UpdateGauge((int)(State.Downloaded.GetValueOrDefault() * 100));
        _ready.Object.ActiveSelf = State.IsFresh && !isLoading;
        _status.Object.ActiveSelf = mustCome;
        _status.UpdateUI(State.Status);
    }
}
