namespace Mirevo.Activities.Evaluations;

// What the panels of a questionnaire show.

/// <summary>A question with options; the answer is the ids of those chosen, in the order in which they stand.</summary>
public sealed record QuestionnaireMCQData : EvaluationData<IReadOnlyList<string>>
{
    public IReadOnlyList<EvaluationOption> Options { get; init; } = [];

    /// <summary>How many may be chosen.</summary>
    public int AnswerLimit { get; init; } = 1;

    public override bool IsValid() => Check(
        Title.Length > 0 && Description.Length > 0 && Options.Count > 0 && AnswerLimit > 0,
        "Questionnaire MCQ",
        ("title", Title),
        ("description", Description),
        ("options.Count", Options.Count),
        ("answerLimit", AnswerLimit));
}

/// <summary>A statement to agree with, more or less; the answer counts from 1.</summary>
public sealed record QuestionnaireLikertData : EvaluationData<int>
{
    public override bool IsValid() => Check(
        Title.Length > 0 && Description.Length > 0,
        "Questionnaire Likert",
        ("description", Description),
        ("title", Title));
}

/// <summary>An open question.</summary>
public sealed record QuestionnaireFreeformData : EvaluationData<string>
{
    public override bool IsValid() => Check(
        Title.Length > 0 && Description.Length > 0,
        "Questionnaire Freeform",
        ("title", Title),
        ("description", Description));
}

/// <summary>Thanks for the answers.</summary>
public sealed record QuestionnaireCompletionData : EvaluationData<string>
{
    public override bool IsValid() =>
        Check(Description.Length > 0, "Questionnaire Completion", ("description", Description));
}
