/*
 * Turns a customisation into a row of activities: an introduction, one panel for each question
 * that can be shown, and a completion. Nothing is shown here; the caller takes Activities and runs
 * them. Each question's callback adds its response to the one _answers object, and the
 * completion's callback hands that object to whenDone, so the completion has to come last.
 */
using System.Globalization;
using Mirevo.Activities.Evaluations.Panels;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Evaluations;

/// <summary>The panels of a questionnaire, and the answers to it.</summary>
internal sealed class Questionnaire
{
    private const string Terms = "dialog/questionnaire";

    /// <summary>
    /// Shared by the callbacks of all panels and filled in the order in which they are answered.
    /// </summary>
    private readonly EvaluationEventData _answers;

    /// <param name="whenDone">Gets the answers.</param>
    public Questionnaire(string id, EvaluationCustomisation questionnaire, Action<EvaluationEventData> whenDone)
    {
        _answers = new EvaluationEventData("questionnaire", id);
        // Filtered before counting, so that the numbers have no gaps: of four questions with one
        // unknown kind, the panels say 1 / 3 to 3 / 3.
        var questions = questionnaire.Questions.Where(CanShow).ToList();
        var introduction = new IntroductionData("Questionnaire")
        {
            ID = id,
            Title = questionnaire.Title,
            Description = questionnaire.Description,
        };
        // The panel puts in its own title, so none is given.
        var completion = new QuestionnaireCompletionData
        {
            ID = "completion",
            Description = Localisation.GetText($"{Terms}/completion/description"),
            OnContinue = _ => whenDone(_answers),
        };
        Activities =
        [
            EvaluationDialog.ActivityOf<IntroductionDialogUI>(introduction),
            .. questions.Select((question, index) => Ask(question, index + 1, questions.Count)),
            EvaluationDialog.ActivityOf<QuestionnaireCompletionDialogUI>(completion),
        ];
    }

    public IReadOnlyList<Activity> Activities { get; }

    private static bool CanShow(EvaluationQuestion question) =>
        question.Type is EvaluationQuestion.MCQ or EvaluationQuestion.Likert or EvaluationQuestion.Freeform;

    /// <summary>
    /// CanShow has let only three kinds through, so the last case is always Freeform. A new kind
    /// needs a case here as well as there, or it would be asked as an open question.
    /// </summary>
    private Activity Ask(EvaluationQuestion question, int number, int total) => question.Type switch
    {
        EvaluationQuestion.MCQ => AskToChoose(question, number, total),
        EvaluationQuestion.Likert => EvaluationDialog.ActivityOf<QuestionnaireLikertDialogUI>(new QuestionnaireLikertData
        {
            ID = question.ID,
            Title = question.Text,
            Description = Localisation.GetText($"{Terms}/likert/description"),
            QuestionsTotal = total,
            CurrentQuestionNumber = number,
            OnContinue = rating => _answers.Responses.Add(new LikertResponseData(question.ID, question.Text, rating)),
        }),
        _ => EvaluationDialog.ActivityOf<QuestionnaireFreeformDialogUI>(new QuestionnaireFreeformData
        {
            ID = question.ID,
            Title = question.Text,
            Description = Localisation.GetText($"{Terms}/freeform/default"),
            QuestionsTotal = total,
            CurrentQuestionNumber = number,
            OnContinue = text => _answers.Responses.Add(new FreeformResponseData(question.ID, question.Text, text)),
        }),
    };

    private Activity AskToChoose(EvaluationQuestion question, int number, int total)
    {
        // The panel needs a limit of at least 1: a missing one, 0 or a negative one becomes 1,
        // while 3 stays 3.
        int limit = Math.Max(1, question.AnswerLimit ?? 1);
        string term = question.AnswerLimit == 1 ? "selectSingleOption" : "selectMultipleOptions";
        return EvaluationDialog.ActivityOf<QuestionnaireMCQDialogUI>(new QuestionnaireMCQData
        {
            ID = question.ID,
            Title = question.Text,
            Description = Localisation.GetText($"{Terms}/mcq/{term}")
                .Replace("{limit}", limit.ToString(CultureInfo.CurrentCulture), StringComparison.Ordinal),
            Options = question.Options,
            AnswerLimit = limit,
            QuestionsTotal = total,
            CurrentQuestionNumber = number,
            OnContinue = ids => _answers.Responses.Add(
                new MCQResponseData(question.ID, question.Text, ids, [.. ids.Select(id => TextOf(question, id))])),
        });
    }

    /// <summary>
    /// The ids come from the options of this same question, so one is found; First would throw for
    /// a foreign id. If two options share an id, the first one's text is taken.
    /// </summary>
    private static string TextOf(EvaluationQuestion question, string optionID) =>
        question.Options.First(option => option.ID == optionID).Text;
}
