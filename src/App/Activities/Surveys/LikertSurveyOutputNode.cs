using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

/// <summary>Goes the way that all answers to a Likert survey lead to together.</summary>
public sealed class LikertSurveyOutputNode : StepNode
{
    public LikertSurvey? LikertSurvey { get; set; }

    public override IEnumerable<string> Outputs =>
        [.. (LikertSurvey?.Outputs ?? []).Select(static output => output.OutputID), "exit"];

    public override void OnEnter()
    {
        base.OnEnter();
        string? output = LikertSurvey?.GetOutput();
        if (output is null)
            MVLogger.Error("Surveys", "Exiting via the exit output because couldn't find correct output for likert");
        OnExit(output ?? "exit");
    }
}
