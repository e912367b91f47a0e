namespace Mirevo.Activities.Evaluations;

/// <summary>The points of each answer in one attempt at a quiz.</summary>
public sealed class EvaluationResults
{
    /// <summary>By the question's id.</summary>
    public Dictionary<string, int> Points { get; } = [];

    /// <summary>The first answer to a question counts.</summary>
    public void Add(string questionID, int points) => Points.TryAdd(questionID, points);

    /// <summary>Percent from which on the quiz is passed.</summary>
    public int PassPercentage { get; init; }

    public bool HavePassed => CalculateResults() >= PassPercentage;

    /// <summary>The share of right answers in percent, to one decimal place.</summary>
    public float CalculateResults()
    {
        int right = Points.Values.Count(static points => points == EvaluationOption.RightPoints);
        return MathF.Round((float)right / Points.Count * 100, 1);
    }
}
