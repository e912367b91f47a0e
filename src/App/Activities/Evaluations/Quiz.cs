/*
 * Builds the activities for one attempt at a quiz and gathers its answers and points. Normally
 * these are an introduction, the questions and a completion; each answer goes through Record into
 * _answers and _results, which the completion reads. If the last answer makes it a pass, the
 * outcome is kept in the session, and a Quiz built after that consists of the completion alone.
 * Pressing on there forgets the kept outcome and calls _whenDone.
 */
using Mirevo.Activities.Evaluations.Panels;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Evaluations;

/// <summary>One attempt at a quiz: its panels, and what comes of the answers.</summary>
internal sealed class Quiz
{
    private const string Terms = "dialog/quiz/completion";

    /// <summary>
    /// The completion panel gets this same object before any question is answered, so it sees the
    /// points added later.
    /// </summary>
    private readonly EvaluationResults _results;
    private readonly QuizEventData _answers;
    private readonly Action<QuizEventData, bool> _whenDone;

    /// <param name="whenDone">Gets the result, and whether it is enough.</param>
    public Quiz(string id, EvaluationCustomisation quiz, Action<QuizEventData, bool> whenDone)
    {
        var passed = PassedQuiz.Find(id);
        (_answers, _whenDone) = (new QuizEventData(id), whenDone);
        // A kept result is taken as it was saved; only a new attempt takes its pass mark from the
        // quiz, or 0 if there is none.
        _results = passed?.Results ?? new() { PassPercentage = quiz.PassPercentage ?? 0 };
        if (passed is not null)
        {
            _answers.Responses.AddRange(passed.Responses);
            // Finish reads _results at once, so it can be called only after that is set.
            Activities = [Finish()];
            return;
        }
        var questions = quiz.Questions.Where(static question => question.Type == EvaluationQuestion.MCQ).ToList();
        // One question with options is enough to go on; others without any are still asked and
        // give no points.
        if (!questions.Exists(static question => question.Options.Count > 0))
            return; // Nobody could pass it, or fail.
        var introduction = new IntroductionData("Quiz") { ID = id, Title = quiz.Title, Description = quiz.Description };
        Activities =
        [
            EvaluationDialog.ActivityOf<IntroductionDialogUI>(introduction),
            .. questions.Select((question, index) => Ask(question, index + 1, questions.Count, quiz.ShowAnswers)),
            Finish(),
        ];
    }

    /// <summary>Empty if there is no question that can be answered.</summary>
    public IReadOnlyList<Activity> Activities { get; } = [];

    private Activity Ask(EvaluationQuestion question, int number, int total, bool showAnswers) =>
        EvaluationDialog.ActivityOf<QuizMCQDialogUI>(new QuizMCQData
        {
            ID = question.ID,
            Title = question.Text,
            Options = question.Options,
            QuestionsTotal = total,
            CurrentQuestionNumber = number,
            ShowAnswers = showAnswers,
            OnContinue = option =>
            {
                // The answer must be recorded first, or the last one would be missing from both
                // the test and what is kept.
                Record(question, option);
                // Only a pass is kept, and only after the last question: with five questions, the
                // fifth answer decides.
                if (number == total && _results.HavePassed)
                    new PassedQuiz(_results, [.. _answers.Responses.Cast<MCQResponseData>()]).Keep(_answers.ID);
            },
        });

    private Activity Finish() => EvaluationDialog.ActivityOf<QuizCompletionDialogUI>(new QuizCompletionData
    {
        ID = "completion",
        Results = _results,
        PassedMessage = _results.PassPercentage == 0 ? "" : Localisation.GetText($"{Terms}/passedMessage"),
        FailedMessage = Localisation.GetText($"{Terms}/failedMessage"),
        OnContinue = score =>
        {
            _answers.Score = score;
            // Forgotten before the caller is told, so that a Quiz it may build next does not find
            // the old pass.
            PassedQuiz.Forget(_answers.ID);
            _whenDone(_answers, _results.HavePassed);
        },
    });

    private void Record(EvaluationQuestion question, EvaluationOption? option)
    {
        EvaluationOption[] chosen = option is null ? [] : [option];
        // Without a choice the response is still noted, with empty lists, but no points are added.
        _answers.Responses.Add(new MCQResponseData(
            question.ID, question.Text, [.. chosen.Select(static one => one.ID)], [.. chosen.Select(static one => one.Text)]));
        if (option is null)
            return;
        MVLogger.Log($"Save results for id: {question.ID} value: {option.Points}");
        _results.Add(question.ID, option.Points);
    }
}
