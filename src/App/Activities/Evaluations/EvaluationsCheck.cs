/*
 * Reads the customisation files and reports mistakes in the questions of quizzes and
 * questionnaires. Run picks the files by their content id and goes through their texts,
 * CheckQuestions looks at the questions of one text, and CheckIDs compares ids, first among the
 * questions and then among the options of each question.
 */
using Mirevo.Core.Content;
using Mirevo.Sessions.Courses;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Activities.Evaluations;

/// <summary>The questions of our own quizzes and questionnaires can be shown, answered and told apart, in each language.</summary>
public sealed class EvaluationsCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (string file in report.Files("customisations"))
        {
            var values = report.ReadObject(file);
            string? content = (string?)values["content"];
            if (content is not (Unit.QUIZ_CONTENT_ID or Unit.QUESTIONNAIRE_CONTENT_ID))
                continue;
            // Quiz leaves out whatever is not an MCQ, so another kind in a quiz would never be
            // shown.
            string[] kinds = content == Unit.QUIZ_CONTENT_ID
                ? [EvaluationQuestion.MCQ]
                : [EvaluationQuestion.MCQ, EvaluationQuestion.Likert, EvaluationQuestion.Freeform];
            // If "texts" is missing or is no object, there is nothing to go through and nothing is
            // reported here.
            foreach (var texts in (values["texts"] as JObject)?.Properties() ?? [])
                CheckQuestions(report, file, texts, kinds, mustHaveRightAnswer: content == Unit.QUIZ_CONTENT_ID);
        }
    }

    private static void CheckQuestions(
        ContentReport report, string file, JProperty texts, string[] kinds, bool mustHaveRightAnswer)
    {
        if (texts.Value["questions"] is not JArray { Count: > 0 } questions)
        {
            report.Add(file, texts, $"there are no questions in \"{texts.Name}\"");
            return;
        }
        CheckIDs(report, file, questions);
        foreach (var item in questions)
        {
            report.Try(file, item, () =>
            {
                var question = item.ToObject<EvaluationQuestion>(JsonSerializer.CreateDefault())!;
                if (!kinds.Contains(question.Type))
                    report.Add(file, item, $"a question cannot be of the kind \"{question.Type}\" here");
                // One right option is enough; a question without options is reported here, too.
                if (mustHaveRightAnswer && !question.Options.Any(static option => option.IsRight))
                    report.Add(file, item, $"question \"{question.ID}\" has no right answer");
                // Option ids need to differ only within their own question.
                if (item["options"] is JArray options)
                    CheckIDs(report, file, options);
            });
        }
    }

    private static void CheckIDs(ContentReport report, string file, JArray items)
    {
        // An id is reported once, at its last place: a, b, a, a gives one report, at the fourth
        // item.
        foreach (var twice in items.GroupBy(static item => (string?)item["id"]).Where(static group => group.Count() > 1))
            report.Add(file, twice.Last(), $"the id \"{twice.Key}\" occurs twice");
    }
}
