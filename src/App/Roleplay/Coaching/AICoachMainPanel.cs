/*
 * Asks whether to go on with the coach shown, to choose another or to skip. After Build, Populate
 * fills in the texts for one category and decides what is visible; each button then hands its
 * answer to the base dialog as a number, and Chosen turns that number back.
 * AICoachSelectionSequence runs the panel and acts on the answer.
 */
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.UI;

namespace Mirevo.Roleplay.Coaching;

/// <summary>Shows who the coach will be, and how they will speak.</summary>
public sealed class AICoachMainPanel : DialogUI
{
    public const float Width = 704;

    private const string Terms = "dialog/aiCoach";
    private const float CardWidth = 168;
    private const float Height = 224;

    private CoachCard _card = null!;
    private Text _title = null!;
    private Text _description = null!;
    private Button _skip = null!;

    /// <summary>What the learner chose.</summary>
    public enum Answer
    {
        Skip,
        EditCoach,
        Continue,
    }

    /// <summary>
    /// Choose passes the same enum as a number, so EditCoach goes out as 1 and comes back as
    /// EditCoach.
    /// </summary>
    public Answer Chosen => (Answer)SelectedOption;

    public void Populate(AICoachProfile? coach, AICoachSpeakingStyle? style, bool showSkip, AICoachCategory category)
    {
        // Each category has its own texts, while the labels of the buttons made in Build are
        // shared by all categories.
        string terms = $"{Terms}/{TextUtils.CamelCase($"{category}")}/mainPanel";
        _card.Object.ActiveSelf = coach is not null;
        if (coach is not null)
            _card.Show(coach, Localisation.GetText($"{terms}/coachLabel"));
        _title.Value = Localisation.GetText($"{terms}/title");
        string description = Localisation.GetText($"{terms}/description/{(showSkip ? "skippable" : "notSkippable")}");
        // The style fills in the description. Without a style the text is shown as it stands, with
        // whatever placeholders it holds.
        _description.Value = style?.Fill(description) ?? description;
        _skip.Object.ActiveSelf = showSkip;
    }

    protected override void Build()
    {
        base.Build();
        var row = this.AddRow(Space.Huge).Sized(height: Height);
        row.Across = Align.Stretch;
        _card = row.AddChild<CoachCard>().Sized(CardWidth);
        var column = row.AddColumn(Space.Tiny).Grow();
        _title = column.AddText("", TypeStyle.Title);
        _description = column.AddText("", colour: Palette.TextSoft);
        column.AddSpace();
        column.AddChild<WhoAnswers>();
        var answers = column.AddRow(Space.Small, Align.End);
        answers.Padding = new Edges(0, Space.Tiny, 0, 0);
        _skip = answers.AddButton(Localisation.GetText($"{Terms}/mainPanel/skip"), () => Choose(Answer.Skip));
        answers.AddButton(Localisation.GetText($"{Terms}/mainPanel/edit"), () => Choose(Answer.EditCoach));
        answers.AddButton(Localisation.GetText("CONTINUE"), () => Choose(Answer.Continue), ControlStyle.Primary);
    }

    private void Choose(Answer answer) => ButtonClicked((int)answer);
}
