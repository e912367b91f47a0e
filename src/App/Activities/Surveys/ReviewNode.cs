using Mirevo.StepGraph;

namespace Mirevo.Activities.Surveys;

/// <summary>
/// Lets learners rate themselves and choose what to train. Each question of the survey is a way out, which leads to an
/// exercise and back here.
/// </summary>
public sealed class ReviewNode : StepNode
{
    private const string LeavePort = "exit";

    public Survey? Survey { get; set; }

    public override IEnumerable<string> Outputs => [LeavePort, .. Survey?.Questions ?? []];

    public override void OnEnter()
    {
        base.OnEnter();
        var practised = Stay.InUnit.Get<Exercises>();
        practised.TryAdd(this, []);
        if (InstantiateSequenceFromBank<ReviewSequence>("Review") is { } sequence)
            (sequence.SelfAssessmentSurvey, sequence.PreviousExercises) = (Survey, practised[this]);
    }

    /// <summary>Remembers what was practised, the latest last.</summary>
    public override void OnExit(string preferredExitPort)
    {
        if (preferredExitPort != LeavePort && Stay.InUnit.Get<Exercises>().TryGetValue(this, out var practised))
        {
            practised.Remove(preferredExitPort);
            practised.Add(preferredExitPort);
        }
        base.OnExit(preferredExitPort);
    }

    /// <summary>Whoever goes on from a checkpoint has practised nothing yet.</summary>
    private sealed class Exercises : Dictionary<ReviewNode, List<string>>;
}
