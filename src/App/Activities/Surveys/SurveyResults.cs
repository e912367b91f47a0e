using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Activities.Surveys;

/// <summary>What the learner answered to a survey, as their session keeps it.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SurveyResults(string ID, string? GroupID)
{
    /// <summary>In the order of the answers.</summary>
    public List<SurveyResult> Results { get; init; } = [];

    /// <summary>Nothing is answered yet.</summary>
    public static SurveyResults Of(Survey survey) => new(survey.ID, survey.GroupID);

    /// <summary>Takes over what the other has; questions that both have get its rating.</summary>
    public void Overwrite(SurveyResults newer)
    {
        foreach (var result in newer.Results)
        {
            int known = Results.FindIndex(one => one.QuestionID == result.QuestionID);
            if (known < 0)
                Results.Add(result);
            else
                Results[known] = result;
        }
    }

    /// <summary>Null for a question that was not answered: 0 can be a rating.</summary>
    public int? GetScoreByID(string questionID) => Results.Find(result => result.QuestionID == questionID)?.Rating;
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SurveyResult(string QuestionID, int Rating);
