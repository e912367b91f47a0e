/*
 * Sends the step graph one of two ways by comparing the grade of one criterion with GradeType. On
 * entry it has PerformanceAnalysisManager calculate the analysis, finds the criterion by type or
 * id, and leaves through trueExit on a match, otherwise falseExit. If judging throws, the error is
 * logged and a linked way is taken instead.
 */
using Mirevo.Analysis.Local;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Judges the last answer, and goes by one of its grades.</summary>
public sealed class AnalysisBranchNode : StepNode
{
    public AnalysisUIConfig AnalysisUIConfig { get; set; } = new() { ID = "" };

    /// <summary>Looks for <see cref="CriteriaToBranchFrom"/>, and otherwise for <see cref="ScoreCriteriaID"/>.</summary>
    public bool BranchOnType { get; set; }

    public ScoreCriteriaType CriteriaToBranchFrom { get; set; }

    public string ScoreCriteriaID { get; set; } = "";

    public ScoreCriteria.GradeType GradeType { get; set; }

    public override IEnumerable<string> Outputs => ["trueExit", "falseExit"];

    public override IEnumerable<string> Problems =>
        AnalysisUIConfig.ScoreCriterias.Exists(IsMeant) ? [] : ["its analysisUIConfig has no such criterion"];

    public override void OnEnter()
    {
        base.OnEnter();
        string port;
        try
        {
            port = HasGrade() ? "trueExit" : "falseExit";
        }
        catch (Exception error)
        {
            MVLogger.Log(
                $"{error}, Analysis Branch Node: Error in branch node - check analysis config. Current module: "
                + $"{ScenarioManager.Instance?.CurrentScenario?.ID}, current graph: {Graph.Name}, current step: {Name}",
                LogClassification.Error);
            // Tried in this order, so a linked exit wins over falseExit, and that over trueExit;
            // with none linked, First throws.
            port = new[] { "exit", "falseExit", "trueExit" }.First(way => FindLink(way) is not null);
        }
        // Outside the try, so an exception while leaving is not taken for a failed judgement.
        OnExit(port);
    }

    private bool IsMeant(ScoreCriteria criteria) =>
        BranchOnType ? criteria.Type == CriteriaToBranchFrom : criteria.ID == ScoreCriteriaID;

    /// <summary>
    /// If the criterion's panel is disabled, a GradeType of Optimal gives true and any other false,
    /// whatever the grade.
    /// </summary>
    private bool HasGrade()
    {
        PerformanceAnalysisManager.Instance?.CalculateAnalysis();
        // Without results, the configured criteria are used with the grades they carry.
        var results = PerformanceAnalysisManager.Instance?.FindResults(AnalysisUIConfig) ?? AnalysisUIConfig;
        var criteria = results.ScoreCriterias.Find(IsMeant)
            ?? throw new InvalidOperationException($"{AnalysisUIConfig.ID} has no such criterion");
        // Whoever cannot be judged by it counts as excellent.
        return AnalysisUIConfig.AnalysisPanels.Find(panel => panel.GetId() == criteria.ID) is { } shown && !AnalysisPanelsHelper.IsPanelEnabled(shown.Type)
            ? GradeType == ScoreCriteria.GradeType.Optimal
            : criteria.Grade == GradeType;
    }
}
