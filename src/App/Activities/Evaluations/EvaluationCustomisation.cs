using Newtonsoft.Json;

namespace Mirevo.Activities.Evaluations;

/// <summary>A quiz or a questionnaire, as its author wrote it.</summary>
public sealed record EvaluationCustomisation
{
    public string Title { get; init; } = "";

    public string Description { get; init; } = "";

    public IReadOnlyList<EvaluationQuestion> Questions { get; init; } = [];

    /// <summary>What a quiz takes, in percent; without it anybody passes.</summary>
    public int? PassPercentage { get; init; }

    /// <summary>A quiz tells after each question what would have been right.</summary>
    public bool ShowAnswers { get; init; }
}

public sealed record EvaluationQuestion
{
    public const string MCQ = "mcq";
    public const string Likert = "likert";
    public const string Freeform = "freeform";

    public string Type { get; init; } = "";

    public string ID { get; init; } = "";

    /// <summary>How many options may be chosen; one if nothing is said.</summary>
    public int? AnswerLimit { get; init; }

    public string Text { get; init; } = "";

    public IReadOnlyList<EvaluationOption> Options { get; init; } = [];
}

public sealed record EvaluationOption
{
    /// <summary>The points of a right answer. Whatever has more or fewer is wrong.</summary>
    public const int RightPoints = 1;

    public string ID { get; init; } = "";

    public string Text { get; init; } = "";

    public int Points { get; init; }

    [JsonIgnore]
    public bool IsRight => Points == RightPoints;
}
