namespace Mirevo.Activities.Surveys;

/// <summary>Notes the ratings of a panel in the survey itself.</summary>
public sealed class LikertSurveyHandler : Component
{
    protected override void OnCreate()
    {
        var panel = Object.Get<SurveyUI>();
        panel.OnRatingPressed.Add(rating => panel.CurrentSurvey.Results.Add(rating - panel.CurrentSurvey.MinScore));
    }
}
