using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Activities.Surveys;

/// <summary>An introduction, the panel of the survey, and the list of what can be trained.</summary>
public sealed class ReviewTemplate : StepTemplate
{
    private const float Wide = 560;

    public override void Build(SceneObject root)
    {
        var intro = root.Box().AddDialog<DialogUI>("Introduction", Wide);
        intro.AddTexts();
        intro.AddAnswers();
        var survey = new SurveyUITemplate { ShowPerfectScoreResponse = true }.Instantiate(root);
        root.Add(new ReviewSequence
        {
            PopupUI = intro,
            SurveyUI = survey.FindInChildren<SurveyUI>(inactive: true)!,
            ReviewUI = root.Box().AddDialog<ReviewUI>("Review", Wide),
        });
    }
}
