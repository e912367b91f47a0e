using Mirevo.SceneStaging.Screens;
using Mirevo.StepGraph;

namespace Mirevo.Activities.Observing.Screens;

/// <summary>Shows on a screen in the room which behaviours were noticed: each is a part with its key as id.</summary>
public abstract class ObservationAddon : StepAddon
{
    protected ObservationSequence Sequence { get; private set; } = null!;

    protected TVAnimationMaster? Screen => World.Scenes.Find<TVAnimationMaster>();

    protected override void OnStart()
    {
        Sequence = Object.FindInParents<ObservationSequence>()!;
        Sequence.OnObservationRoundStart += OnRound;
        Sequence.OnCorrectCategoryUserTrigger += OnNoticed;
        Sequence.OnObservationComplete += OnComplete;
    }

    protected override void OnDestroy()
    {
        Sequence.OnObservationRoundStart -= OnRound;
        Sequence.OnCorrectCategoryUserTrigger -= OnNoticed;
        Sequence.OnObservationComplete -= OnComplete;
    }

    protected abstract void OnRound();

    protected abstract void OnNoticed(Observation one);

    /// <param name="one">The behaviour that is over; null after a time without any.</param>
    protected abstract void OnComplete(Observation? one);

    protected void Mark(Observation one, string trigger) => Screen?.FindAnimator(one.Key)?.SetTrigger(trigger);
}
