namespace Mirevo.Activities.Evaluations;

// What the panels of a quiz show.

/// <summary>A question with options, one of which is chosen; none if there are none.</summary>
public sealed record QuizMCQData : EvaluationData<EvaluationOption?>
{
    public IReadOnlyList<EvaluationOption> Options { get; init; } = [];

    public bool ShowAnswers { get; init; }

    public override bool IsValid() =>
        Check(Title.Length > 0 && Options.Count > 0, "Quiz MCQ", ("options.Count", Options.Count), ("title", Title));
}

/// <summary>The result, which is also the answer: percent, as shown.</summary>
public sealed record QuizCompletionData : EvaluationData<float>
{
    public required EvaluationResults Results { get; init; }

    public int PassPercentage => Results.PassPercentage;

    /// <summary>Empty where anybody passes.</summary>
    public string PassedMessage { get; init; } = "";

    public string FailedMessage { get; init; } = "";

    public override bool IsValid() => Check(
        FailedMessage.Length > 0 && (PassedMessage.Length > 0 || PassPercentage == 0) && PassPercentage is >= 0 and <= 100,
        "Quiz Completion",
        ("failedMessage", FailedMessage),
        ("passedMessage", PassedMessage),
        ("passPercentage", $"{PassPercentage}' (Must be between 0-100)"));
}
