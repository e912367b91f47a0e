namespace Mirevo.Analysis.Panels;

/// <summary>Something that somebody said. The learner's words stand at the end of the line.</summary>
public sealed class ChatMessageUI : BoxComponent
{
    private const float Widest = 0.85f;

    private Text _name = null!;
    private Text _message = null!;
    private Column _column = null!;
    private Background _bubble = null!;

    public bool IsLearner
    {
        set
        {
            _column.Across = value ? Align.End : Align.Start;
            _bubble.Surface = value ? Surface.OwnSpeech : Surface.Speech;
        }
    }

    /// <param name="message">Nothing stands for somebody who did not answer.</param>
    public void SetMessage(string speakerName, string message)
    {
        _name.Value = speakerName;
        _message.Value = string.IsNullOrWhiteSpace(message) ? Localisation.GetText("dialog/noResponse/text") : message;
    }

    /// <param name="width">Of all messages.</param>
    public void FitInto(float width) => _bubble.Box.MaxWidth = width * Widest;

    protected override void Build()
    {
        _column = Object.Add<Column>();
        _column.Spacing = Space.Hair;
        _name = this.AddText("", TypeStyle.Tag, Palette.TextSoft);
        var bubble = this.AddColumn(padding: new Edges(Space.Small, Space.Tiny));
        _bubble = bubble.Object.Add<Background>();
        _message = bubble.AddText("");
        _name.IsLiteral = _message.IsLiteral = true;
    }
}
