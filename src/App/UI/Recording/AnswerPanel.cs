namespace Mirevo.UI.Recording;

/// <summary>What the panels over the table have in common on which learners begin an answer.</summary>
public abstract class AnswerPanel : BoxComponent
{
    private const float Width = 720;

    private Text _heading = null!;

    /// <summary>Opens and closes the panel, which is hidden at first.</summary>
    public DialogUI Dialog { get; private set; } = null!;

    /// <summary>What the learner shall say.</summary>
    public Text InstructionText { get; private set; } = null!;

    /// <summary>A few words above the instruction, such as whom the learner answers.</summary>
    public string Heading
    {
        set
        {
            _heading.Value = value;
            _heading.Object.ActiveSelf = value.Length > 0;
        }
    }

    /// <param name="textID">A term; empty for no instruction.</param>
    public void SetInstructions(string textID) =>
        InstructionText.Value = textID.Length > 0 ? Localisation.GetText(textID) : "";

    /// <summary>The row with heading and instruction; more may be added to its end.</summary>
    protected Row Top { get; private set; } = null!;

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Large, Space.Wide), Space.Normal);
        Object.Add<Background>().Surface = Surface.Panel;
        this.Sized(Width).Pin(Anchor.Bottom, y: Metrics.MarginY);
        Top = this.AddRow(Space.Normal);
        Top.Across = Align.Start;
        var texts = Top.AddColumn(Space.Hair).Grow();
        _heading = texts.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        _heading.Object.ActiveSelf = false;
        InstructionText = texts.AddText("", TypeStyle.Title);
        Dialog = Object.Add<DialogUI>();
    }
}
