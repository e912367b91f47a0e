using Mirevo.StepGraph;

namespace Mirevo.Activities.Evaluations;

/// <summary>Asks the questions of the customisation with which the unit is played.</summary>
public sealed class EvaluationNode : StepNode
{
    public EvaluationType EvaluationType { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequenceFromBank<EvaluationSequence>("Evaluation")?.EvaluationType = EvaluationType;
    }
}

public enum EvaluationType
{
    /// <summary>It has right answers, and perhaps a pass mark.</summary>
    Quiz,

    /// <summary>It asks for opinions.</summary>
    Questionnaire,
}
