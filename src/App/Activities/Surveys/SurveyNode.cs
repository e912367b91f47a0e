using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

/// <summary>Lets the learner rate something on a scale.</summary>
public sealed class SurveyNode : StepNode
{
    public Survey? Survey { get; set; }

    /// <summary>Another panel than the usual one.</summary>
    public StepTemplate? SurveyUIPrefabOverride { get; set; }

    /// <summary>Everybody leaves the room first.</summary>
    public bool ExitSurvey { get; set; } = true;

    /// <summary>The one question of a Likert survey that is asked here.</summary>
    public string QuestionID { get; set; } = "";

    /// <summary>Earlier answers to a Likert survey no longer count.</summary>
    public bool ResetResults { get; set; }

    /// <summary>The two lowest ratings of a Likert survey leave through "A", all others through "B", and whoever gives none through "exit".</summary>
    public bool BranchResult { get; set; }

    public bool AllowSkip { get; set; } = true;

    public override IEnumerable<string> Outputs => BranchResult ? ["A", "B", "exit"] : ["exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<SurveySequence>("Survey") is not { } sequence)
            return;
        if (SurveyUIPrefabOverride is not null)
            sequence.SetSurveyUI(SurveyUIPrefabOverride);
        bool isLikert = SurveyUIPrefabOverride is SurveyUI_LikertTemplate;
        (sequence.Survey, sequence.ExitSurvey) = (Survey, ExitSurvey);
        sequence.QuestionID = isLikert ? QuestionID : "";
        sequence.ResetResults = isLikert && ResetResults;
        sequence.BranchResult = isLikert && BranchResult;
        sequence.AllowSkip = AllowSkip && !isLikert;
    }
}
