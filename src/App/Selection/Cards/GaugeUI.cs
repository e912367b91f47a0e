namespace Mirevo.Selection.Cards;

/// <summary>How much of a download is here.</summary>
public sealed class GaugeUI : BoxComponent
{
    private ProgressRing _ring = null!;
    private Text _text = null!;

    /// <param name="percent">0 to 100.</param>
    public void UpdateGauge(int percent)
    {
        _ring.Share = percent / 100f;
        _text.Value = Localisation.WritePercent(percent);
    }

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Tiny;
        this.AddIcon("download", Metrics.IconSmall + 2, Palette.TextSoft);
        _ring = this.AddChild<ProgressRing>().Sized(Metrics.IconSmall + 2, Metrics.IconSmall + 2);
        // As wide as it gets, so that nothing beside it moves.
        _text = this.AddText("", TypeStyle.LabelSmall).Sized(width: 44);
        _text.Align = Align.End;
    }
}
