/*
 * Builds the survey step with its usual panel, which SurveyNode can replace through SetSurveyUI.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

public sealed class SurveyTemplate : StepTemplate
{
    public override void Build(SceneObject root)
    {
        var sequence = root.Add<SurveySequence>();
        sequence.SetSurveyUI(new SurveyUITemplate());
    }
}
