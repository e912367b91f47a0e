/*
 * Offers coaches as cards and speaking styles as buttons, one of each being chosen at a time.
 * Build fills two dictionaries that lead from a profile or style to its control, and the setters
 * of Coach and Style go through them to mark the choice. Populate needs those dictionaries, so it
 * comes after Build. Nothing is saved here: the caller reads Coach and Style if IsConfirmed holds.
 */
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.UI;

namespace Mirevo.Roleplay.Coaching;

/// <summary>Lets the learner choose a coach, and how they speak.</summary>
public sealed class AICoachSelectionPanel : DialogUI
{
    public const float Width = 864;

    private const string Terms = "dialog/aiCoach";
    private const int AvatarsPerRow = 3;
    private const int MostCoaches = 2 * AvatarsPerRow;
    private const int MostStyles = 5;
    private const int FewStyles = 3;
    private const float Height = 224;
    private const float CardWidth = 168;
    private const float StyleHeight = 50;
    private const int Confirm = 1;

    private readonly Dictionary<AICoachProfile, CoachCard> _coaches = [];
    private readonly Dictionary<AICoachSpeakingStyle, Button> _styles = [];
    private Text _styleDescription = null!;

    /// <summary>
    /// The back button answers 0 and the confirm button 1, so going back does not count as a
    /// choice.
    /// </summary>
    public bool IsConfirmed => SelectedOption == Confirm;

    /// <summary>Null if there is nobody to choose from.</summary>
    public AICoachProfile? Coach
    {
        get;
        private set
        {
            field = value;
            // Goes through all cards, so that the one chosen before loses its mark.
            foreach (var (coach, card) in _coaches)
                card.IsChosen = coach == value;
        }
    }

    public AICoachSpeakingStyle? Style
    {
        get;
        private set
        {
            field = value;
            foreach (var (style, button) in _styles)
            {
                button.IsChosen = style == value;
                // The search has to include inactive objects, since the tick of a style that is
                // not chosen is hidden and could not be found again otherwise.
                button.Object.FindInChildren<Icon>(inactive: true)!.Object.ActiveSelf = style == value;
            }
            _styleDescription.Value = value?.Describe() ?? "";
        }
    }

    public void Populate(string? currentCoach, string? currentStyle)
    {
        // An id that is unknown, or that belongs to a coach beyond those shown, falls back to a
        // coach on offer; with no coaches the result is null.
        Coach = _coaches.Keys.FirstOrDefault(coach => coach.ID == currentCoach) ?? _coaches.Keys.FirstOrDefault();
        Style = _styles.Keys.FirstOrDefault(style => style.ID == currentStyle) ?? _styles.Keys.FirstOrDefault();
    }

    protected override void Build()
    {
        base.Build();
        this.AddText(Localisation.GetText($"{Terms}/coachSelection/title"), TypeStyle.Title);
        this.AddText(Localisation.GetText($"{Terms}/coachSelection/description"), colour: Palette.TextSoft);
        var choices = this.AddRow(Space.Normal);
        (choices.Padding, choices.Across) = (new Edges(0, Space.Normal), Align.Start);
        AddCoaches(choices);
        AddStyles(choices);
        var foot = this.AddRow(Space.Small);
        foot.AddRow().Grow().AddChild<WhoAnswers>();
        Cross = foot.AddButton(Localisation.GetText("BACK"), () => ButtonClicked(0));
        foot.AddButton(Localisation.GetText($"{Terms}/coachSelection/confirm"), () => ButtonClicked(Confirm), ControlStyle.Primary);
    }

    private void AddCoaches(Row choices)
    {
        var coaches = AICoachBank.Current.Coaches.Take(MostCoaches).ToList();
        // More than three coaches need a second row. Each card then gets half of what the height
        // leaves after one gap, so four to six coaches take up as much height as three.
        bool isHalf = coaches.Count > AvatarsPerRow;
        var grid = choices.AddChild<Grid>().Sized(AvatarsPerRow * CardWidth + (AvatarsPerRow - 1) * Space.Normal);
        (grid.Columns, grid.Spacing) = (AvatarsPerRow, Space.Normal);
        foreach (var coach in coaches)
        {
            var card = grid.AddChild<CoachCard>().Sized(height: isHalf ? (Height - Space.Normal) / 2 : Height);
            card.Show(coach);
            // Goes through the setter, which also takes the mark from the card chosen before.
            card.Clicked.Add(() => Coach = coach);
            _coaches[coach] = card;
        }
    }

    private void AddStyles(Row choices)
    {
        var styles = AICoachBank.Current.SpeakingStyles.Take(MostStyles).ToList();
        var column = choices.AddColumn(Space.Tiny).Grow();
        foreach (var style in styles)
        {
            // Four or five styles get the compact height, up to three the taller one.
            var button = column.AddButton(ControlStyle.Card, () => Style = style)
                .Sized(height: styles.Count > FewStyles ? Metrics.ButtonCompact : StyleHeight);
            button.ChosenStyle = ControlStyle.CardChosen;
            var row = button.AddRow().Fill();
            row.Padding = new Edges(Space.Normal, 0, Space.Small, 0);
            row.AddText(style.DisplayName, TypeStyle.Label).Grow();
            row.AddIcon("check_circle", Metrics.IconLarge, Palette.Accent);
            _styles[style] = button;
        }
        // The setter of Style writes here, so this text must exist before Populate or a click sets
        // a style.
        _styleDescription = column.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
    }
}
