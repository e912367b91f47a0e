/*
 * On entry it instantiates the feedback sequence from the bank and, if there is one, hands it the
 * setup.
 */
using Mirevo.StepGraph;

namespace Mirevo.Activities.Feedbacks;

/// <summary>Asks learners for their opinion.</summary>
public sealed class FeedbackNode : StepNode
{
    public Feedback? FeedbackSetup { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequenceFromBank<FeedbackSequence>("Feedback")?.FeedbackSetup = FeedbackSetup;
    }
}
