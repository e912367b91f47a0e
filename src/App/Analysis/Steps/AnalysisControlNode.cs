using Mirevo.Analysis.Local;
using Mirevo.StepGraph;

namespace Mirevo.Analysis.Steps;

/// <summary>Begins or ends to measure what the learner says and does, or tells the next recording to.</summary>
public sealed class AnalysisControlNode : StepNode
{
    private const string Typing = "voiceAlternativeInput";

    public AnalysisActionType NodeAction { get; set; }

    /// <summary>What the answer is judged by.</summary>
    public AnalysisUIConfig? AnalysisUIConfig { get; set; }

    /// <summary>Learners who type may go another way.</summary>
    public override IEnumerable<string> OptionalOutputs => [.. base.OptionalOutputs, Typing];

    public override void OnEnter()
    {
        base.OnEnter();
        PerformanceAnalysisManager.Instance?.CallAnalysisAction(NodeAction, AnalysisUIConfig);
        OnExit(Keys.VoiceAlternativeInput.Value && FindLink(Typing) is not null ? Typing : "exit");
    }
}
