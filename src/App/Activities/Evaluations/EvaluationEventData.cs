using Mirevo.Backend.Client;
using Newtonsoft.Json;

namespace Mirevo.Activities.Evaluations;

/// <summary>What a learner answered to a questionnaire, as the backend gets it.</summary>
/// <param name="ID">The customisation with the questions.</param>
public record EvaluationEventData(string Type, string ID)
{
    /// <summary>In the order of the answers.</summary>
    public List<ResponseData> Responses { get; } = [];

    public string ToJson() => RecordJson.Write(this, Formatting.Indented);
}

/// <summary>The same for one attempt at a quiz.</summary>
public sealed record QuizEventData(string ID) : EvaluationEventData("quiz", ID)
{
    /// <summary>Percent, as the learner saw it.</summary>
    public float Score { get; set; }
}

/// <param name="QuestionText">As the learner read it.</param>
public abstract record ResponseData(string QuestionID, string QuestionText, string Type);

/// <param name="Answers">The ids of the chosen options.</param>
/// <param name="AnswersText">What stands on them, one for each id.</param>
public sealed record MCQResponseData(
    string QuestionID, string QuestionText, IReadOnlyList<string> Answers, IReadOnlyList<string> AnswersText)
    : ResponseData(QuestionID, QuestionText, EvaluationQuestion.MCQ);

/// <param name="Answer">From 1.</param>
public sealed record LikertResponseData(string QuestionID, string QuestionText, int Answer)
    : ResponseData(QuestionID, QuestionText, EvaluationQuestion.Likert);

public sealed record FreeformResponseData(string QuestionID, string QuestionText, string Answer)
    : ResponseData(QuestionID, QuestionText, EvaluationQuestion.Freeform);
