/*
 * Builds the survey panel once and refills it for each question. Run calls Prepare once for the
 * survey and PopulateQuestion before each question, and RespondCR calls ShowResponse after a
 * confirmed rating. The scale and the response lie in one box of fixed height and fade into each
 * other, so the layout does not move between them. Clicks and spoken numbers both end in
 * RatingClicked, which only chooses; Continue confirms.
 */
using System.Globalization;
using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.Voice.Phrases;
using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Surveys;

// How the panel looks.
public sealed partial class SurveyUI
{
    private const float FadeSeconds = 0.15f;
    private const float ScaleHeight = 88;
    private const float LegendWidth = 24;

    private Group _question = null!;
    private Text _title = null!;
    private PageDots _counter = null!;
    private Text _questionText = null!;
    private Text _instructions = null!;
    private Group _answer = null!;
    private RatingScale _scale = null!;
    private Text _rangeLow = null!;
    private Text _rangeHigh = null!;
    private Text _response = null!;
    private Group _responseGroup = null!;
    private Row _legend = null!;
    private Button _skip = null!;
    private Button _continue = null!;
    private VoicePhraseDetector _voice = null!;

    protected override void Build()
    {
        base.Build();
        RoomView = RoomView.Open;
        _question = this.AddChild<Group>("Question");
        _question.Object.Add<Column>().Spacing = Space.Hair;
        AddHeader();
        var middle = _question.AddChild<Box>().Sized(height: ScaleHeight);
        _answer = middle.AddChild<Group>("Scale").Fill(new Edges(0, Space.Small, 0, 0));
        _scale = _answer.AddChild<RatingScale>().FillAlong(Anchor.Top);
        _scale.Pressed.Add(RatingClicked);
        var range = _answer.AddRow().FillAlong(Anchor.Bottom);
        _rangeLow = range.AddText("", TypeStyle.BodySmall, Palette.TextSoft).Grow();
        _rangeHigh = range.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        _responseGroup = middle.AddChild<Group>("Response").Fill();
        // The response fills the same box as the scale and was added after it, so it would
        // otherwise catch presses meant for the scale, even at opacity 0.
        _responseGroup.LetsPressesThrough = true;
        _response = _responseGroup.AddText("", TypeStyle.Title).Fill();
        _response.Across = Align.Centre;
        AddFooter();
        _voice = Object.Add<VoicePhraseDetector>();
        // The place is that of the phrase in the list from Prepare, whose first phrase stands for
        // MinScore: with a MinScore of 1, place 2 gives rating 3.
        _voice.OnTrigger.Add(place => RatingClicked(CurrentSurvey.MinScore + place));
    }

    private static string Text(string term) => Localisation.GetText(term);

    private void AddHeader()
    {
        var header = _question.AddRow();
        _title = header.AddText("", TypeStyle.BodySmall, Palette.TextSoft).Grow();
        _counter = header.AddChild<PageDots>();
        _questionText = _question.AddText("", TypeStyle.Title);
        _instructions = _question.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
    }

    private void AddFooter()
    {
        var footer = _question.AddRow(Space.Small);
        footer.Padding = new Edges(0, Space.Hair, 0, 0);
        _legend = footer.AddRow(Space.Small);
        var line = _legend.AddChild<Background>().Sized(LegendWidth, 4);
        line.Surface = new Surface(Palette.TextSoft, Radius.Pill);
        line.AddChild<Background>().Pin(Anchor.Right).Sized(8, 8).Surface = new Surface(Palette.Text, Radius.Pill);
        _legend.AddText(Text("survey/legend"), TypeStyle.BodySmall, Palette.TextSoft);
        footer.AddSpace();
        // Sets only the flag. Run waits for it, leaves its loop without a rating for this question
        // and hides the panel; ratings confirmed before are already saved.
        _skip = footer.AddButton(Text("steps/skip"), () => _userSelectedSkip = true, ControlStyle.Quiet);
        _continue = footer.AddButton(Text("steps/continue"), UserSelectConfirmation, ControlStyle.Primary);
    }

    /// <summary>
    /// Sets what stays the same for all questions of a run. CurrentSurvey has to be set before, as
    /// the voice handler reads its MinScore.
    /// </summary>
    private void Prepare(Survey survey)
    {
        _scale.Populate(survey.MinScore, survey.MaxScore);
        _skip.Object.ActiveSelf = survey.Skippable;
        // The words are looked up by score and not by place in the scale, so the first word
        // belongs to 0 even where MinScore is 1.
        string[] words = Text("survey/numbers").Split(',');
        // Scores 1 to 5 give 5 - 1 + 1 = 5 phrases, each the digits, a bar and the word. A score
        // without a word keeps its digits alone, as "7|" is trimmed to "7".
        _voice.Phrases =
        [
            .. Enumerable.Range(survey.MinScore, survey.MaxScore - survey.MinScore + 1)
                .Select(score => $"{score.ToString(CultureInfo.InvariantCulture)}|{words.ElementAtOrDefault(score)?.Trim()}".TrimEnd('|')),
        ];
    }

    private void PopulateQuestion(string questionID, int? previousRating)
    {
        // A question's own header goes before the one that the whole survey shares.
        _title.Value = CurrentSurvey.GetText($"{questionID}/header") is { Length: > 0 } own ? own : CurrentSurvey.GetText("header");
        _questionText.Value = CurrentSurvey.GetText($"{questionID}/question");
        // The typed instructions are tried only where the microphone does not hear the learner; if
        // that text is empty, the common one is shown.
        string forWhoTypes = MVMicrophone.HearsLearner ? "" : CurrentSurvey.GetText("instructions/typed");
        _instructions.Value = forWhoTypes.Length > 0 ? forWhoTypes : CurrentSurvey.GetText("instructions");
        // A question of two lines takes their place, so that the panel still fits below faces.
        bool isLong = _questionText.ContentHeight(Box.Width!.Value - 2 * Metrics.PanelPadding) > TypeStyle.Title.Line;
        _instructions.Object.ActiveSelf = _instructions.Value.Length > 0 && !isLong;
        _rangeLow.Value = CurrentSurvey.GetText($"{questionID}/lowvaluetext");
        _rangeHigh.Value = CurrentSurvey.GetText($"{questionID}/highvaluetext");
        // With scores 1 to 5 this becomes "1: low text. 5: high text". Without a low text there is
        // no description.
        _scale.Description = _rangeLow.Value.Length > 0
            ? $"{CurrentSurvey.MinScore}: {_rangeLow.PlainValue}. {CurrentSurvey.MaxScore}: {_rangeHigh.PlainValue}"
            : "";
        (_counter.Count, _counter.Page) = (CurrentSurvey.Questions.Count, CurrentSurvey.Questions.TakeWhile(one => one != questionID).Count());
        _counter.Object.ActiveSelf = CurrentSurvey.Questions.Count > 1;
        // The legend explains the mark of an earlier rating, so it shows only if there is one.
        _legend.Object.ActiveSelf = previousRating is not null;
        (_scale.Rating, _scale.EarlierRating) = (null, previousRating);
        // The new question has no rating yet. RatingClicked turns the button on again.
        _continue.IsInteractable = false;
        Fade(_responseGroup, 0);
        Fade(_answer, 1);
    }

    /// <summary>The words take the place of the scale.</summary>
    private void ShowResponse(string text)
    {
        _response.Value = text;
        ScreenReaderManager.Instance?.ReadMore(text);
        Fade(_answer, 0);
        Fade(_responseGroup, 1);
    }

    /// <summary>
    /// Starts at the present opacity, so a fade that begins while another is under way does not
    /// jump.
    /// </summary>
    private static void Fade(Group part, float opacity) => Tween
        .Float(part.Opacity, opacity, FadeSeconds, share => part.Opacity = share).Unscaled().For(part);
}
