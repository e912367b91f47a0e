using Mirevo.Sessions;
using Newtonsoft.Json;

namespace Mirevo.Activities.Surveys;

/// <summary>The ratings that a session keeps, one entry for each survey.</summary>
public sealed class SurveyHistory(Session session)
{
    private const string DamagedKey = "SURVEYS_DAMAGED";

    private readonly List<SurveyResults> _surveys = Read(session);

    /// <summary>What the learner rated in other surveys of the group; the latest counts.</summary>
    public SurveyResults GetPreviousSurveyResults(Survey survey)
    {
        var merged = SurveyResults.Of(survey);
        foreach (var other in _surveys.Where(one => one.GroupID == survey.GroupID && one.ID != survey.ID))
            merged.Overwrite(other);
        return merged;
    }

    /// <summary>Replaces what was known of the survey, and saves the session.</summary>
    public void UpdateSurveyResults(SurveyResults results)
    {
        int known = _surveys.FindIndex(one => one.ID == results.ID && one.GroupID == results.GroupID);
        if (known < 0)
            _surveys.Add(results);
        else
            _surveys[known] = results;
        session.SetState(StateVars.SURVEYS, JsonConvert.SerializeObject(_surveys));
        ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
    }

    private static List<SurveyResults> Read(Session session)
    {
        string? text = session.GetState(StateVars.SURVEYS);
        try
        {
            return JsonConvert.DeserializeObject<List<SurveyResults>>(text ?? "") ?? [];
        }
        catch (JsonException error)
        {
            MVLogger.Error("Surveys", $"The ratings of the session cannot be read, and are kept as {DamagedKey}: {error.Message}");
            session.SetState(DamagedKey, text);
            return [];
        }
    }
}
