using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Surveys;

/// <summary>The panel of a survey, below the faces of people, or in the middle where there are none.</summary>
public class SurveyUITemplate : StepTemplate
{
    private const float Width = 720;

    public bool CompareWithLastRating { get; set; } = true;

    public bool ShowResponses { get; set; } = true;

    public bool ShowPerfectScoreResponse { get; set; }

    public override void Build(SceneObject root)
    {
        var panel = root.Box().AddDialog<SurveyUI>("Survey", Width);
        panel.CompareWithLastRating = CompareWithLastRating;
        panel.ShowResponses = ShowResponses;
        panel.ShowPerfectScoreResponse = ShowPerfectScoreResponse;
    }
}

/// <summary>The same for a survey whose answers are asked one by one, and decide together.</summary>
public sealed class SurveyUI_LikertTemplate : SurveyUITemplate
{
    public override void Build(SceneObject root)
    {
        base.Build(root);
        root.FindInChildren<SurveyUI>(inactive: true)!.Object.Add<LikertSurveyHandler>();
    }
}
