using Newtonsoft.Json;

namespace Mirevo.Activities.Surveys;

/// <summary>A survey whose answers, asked one by one, decide together how the unit goes on.</summary>
public sealed record LikertSurvey : Survey
{
    [JsonProperty("likertResults")]
    public IReadOnlyList<LikertResults> Fragments { get; init; } = [];

    public IReadOnlyList<LikertResultOutput> Outputs { get; init; } = [];

    /// <summary>In the order of the answers; one for each of the results.</summary>
    [JsonIgnore]
    public List<string> QuestionsAnswered { get; } = [];

    /// <summary>The fragments of all answers, in the order in which the questions are listed.</summary>
    public string GetResultString() => string.Concat(
        from entry in Fragments
        from answer in QuestionsAnswered.Zip(Results)
        where answer.First == entry.QuestionID
        select entry.Result[answer.Second]);

    /// <summary>The way out for the answers so far; null if there is none.</summary>
    public string? GetOutput()
    {
        string result = GetResultString();
        string? output = Outputs.FirstOrDefault(output => output.LikertIDs.Contains(result))?.OutputID;
        if (output is null)
            MVLogger.Error("Surveys", $"Could not get output for ID: {result}");
        else
            MVLogger.Log($"Exit via: {output}");
        return output;
    }

    /// <param name="Result">What each rating adds, from the lowest.</param>
    public sealed record LikertResults(string QuestionID, IReadOnlyList<string> Result);

    /// <param name="LikertIDs">The results that lead there.</param>
    public sealed record LikertResultOutput(string OutputID, IReadOnlyList<string> LikertIDs);
}
