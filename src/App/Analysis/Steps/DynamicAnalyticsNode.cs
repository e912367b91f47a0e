using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Hands in what the learner answered since the last such step, and shows the report.</summary>
public sealed class DynamicAnalyticsNode : StepNode
{
    private const string SequenceName = "DynamicAnalytics";

    /// <summary>The first answer of a unit is posted, and others are put to it.</summary>
    public DynamicAnalyticsSubmissionMode SubmissionMode { get; set; }

    /// <summary>The teacher may see it.</summary>
    public bool Submit { get; set; }

    public bool SubmitAiCoach { get; set; } = true;

    /// <summary>The answer's place in the report, from 0.</summary>
    public int SectionIndex { get; set; }

    public bool ShowReport { get; set; } = true;

    /// <summary>Shows all answers, each on a tab.</summary>
    public bool ShowAllSections { get; set; }

    /// <summary>Keys of the state that are sent along. The local services take "sectionTitle" as the name of the answer.</summary>
    public List<string> MetaOverrides { get; set; } = [];

    public override void OnEnter()
    {
        base.OnEnter();
        if (AppSettings.KeepsLearnerDataHere)
        {
            OnExit("exit"); // Nobody may write a report.
            return;
        }
        if (InstantiateSequenceFromBank<DynamicAnalyticsSequence>(SequenceName) is not { } sequence)
            return;
        sequence.SubmissionMode = SubmissionMode;
        sequence.Submit = Submit;
        sequence.SubmitAiCoach = SubmitAiCoach;
        sequence.SectionIndex = SectionIndex;
        sequence.ShowReport = ShowReport;
        sequence.ShowAllSections = ShowAllSections;
        sequence.MetaOverrides = Overrides.Collect(MetaOverrides);
        sequence.DisableLearnerFeedback = CustomisationsStorage.Current.GetCurrentCustomisationValue<bool>("disableLearnerFeedback");
        MVLogger.Log($"Learner feedback disabled: {sequence.DisableLearnerFeedback}");
    }
}
