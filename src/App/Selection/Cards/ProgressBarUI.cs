namespace Mirevo.Selection.Cards;

/// <summary>How far the learner has come, in words and as a line.</summary>
public sealed class ProgressBarUI : BoxComponent
{
    private Text _text = null!;
    private ProgressBar _bar = null!;

    /// <summary>The line of the words. What else says how things stand goes to its end.</summary>
    public Row Line { get; private set; } = null!;

    /// <summary>0 to 100.</summary>
    public float Percentage
    {
        get;
        set
        {
            field = value;
            _bar.Share = value / 100;
            _text.Value = Localisation.GetText(_bar.Share switch { 0 => "notStarted", 1 => "completed", _ => "progress" });
        }
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Tiny;
        Line = this.AddRow(Space.Tiny).Sized(height: Metrics.Icon);
        _text = Line.AddText("", TypeStyle.BodySmall, Palette.TextSoft).Grow();
        _bar = this.AddChild<ProgressBar>();
    }
}
