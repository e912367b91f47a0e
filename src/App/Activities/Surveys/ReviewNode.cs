using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

/// <summary>
/// Lets learners rate themselves and choose what to train. Each question of the survey is a way out, which leads to an
/// exercise and back here.
/// </summary>
public sealed class ReviewNode : StepNode
{
    private const string LeavePort = "exit";

    private readonly List<string> _visitedPorts = [];

    public Survey? Survey { get; set; }

    public override IEnumerable<string> Outputs => [LeavePort, .. Survey?.Questions ?? []];

    public override void OnEnter()
    {
        base.OnEnter();
        if (InstantiateSequenceFromBank<ReviewSequence>("Review") is { } sequence)
            (sequence.SelfAssessmentSurvey, sequence.PreviousExercises) = (Survey, _visitedPorts);
    }

    /// <summary>Remembers what was practised, the latest last.</summary>
    public override void OnExit(string preferredExitPort)
    {
        if (preferredExitPort != LeavePort)
        {
            _visitedPorts.Remove(preferredExitPort);
            _visitedPorts.Add(preferredExitPort);
        }
        base.OnExit(preferredExitPort);
    }
}
