namespace Mirevo.Activities.Evaluations;

/// <summary>The points of each answer in one attempt at a quiz.</summary>
public sealed class EvaluationResults
{
    private readonly Dictionary<string, int> _points = [];

    /// <summary>The first answer to a question counts.</summary>
    public void Add(string questionID, int points) => _points.TryAdd(questionID, points);

    /// <summary>Percent from which on the quiz is passed.</summary>
    public int PassPercentage { get; init; }

    public bool HavePassed => CalculateResults() >= PassPercentage;

    /// <summary>The share of right answers in percent, to one decimal place.</summary>
    public float CalculateResults()
    {
        int right = _points.Values.Count(static points => points == EvaluationOption.RightPoints);
        return MathF.Round((float)right / _points.Count * 100, 1);
    }
}
