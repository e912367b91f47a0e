using Mirevo.Engine;
using Mirevo.StepGraph.Activities;

namespace Mirevo.Activities.Evaluations;

/// <summary>What a panel of a quiz or a questionnaire shows.</summary>
public abstract record EvaluationData : ActivityData
{
    public required string ID { get; init; }

    public string Title { get; init; } = "";

    public string Description { get; init; } = "";

    public int QuestionsTotal { get; init; }

    /// <summary>From 1.</summary>
    public int CurrentQuestionNumber { get; init; }

    /// <summary>Says in the log what is missing.</summary>
    /// <param name="kind">Names the panel, such as "Quiz MCQ".</param>
    protected static bool Check(bool isValid, string kind, params ReadOnlySpan<(string Name, object Value)> fields)
    {
        if (isValid)
            return true;
        string text = $"{kind} validation, one or more fields are not valid:";
        foreach (var (name, value) in fields)
            text += $"\n{name}: '{value}'";
        Log.Error("Evaluations", text);
        return false;
    }
}

/// <typeparam name="T">What the learner answers.</typeparam>
public abstract record EvaluationData<T> : EvaluationData
{
    /// <summary>Called once, when the panel has closed.</summary>
    public Action<T>? OnContinue { get; init; }
}

/// <summary>Tells what comes, and waits until the learner is ready.</summary>
/// <param name="Kind">For the log.</param>
public sealed record IntroductionData(string Kind) : EvaluationData<string>
{
    public override bool IsValid() => Check(
        Description.Length > 0 && Title.Length > 0, $"{Kind} intro", ("description", Description), ("title", Title));
}
