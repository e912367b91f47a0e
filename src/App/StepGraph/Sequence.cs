using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;

namespace Mirevo.StepGraph;

/// <summary>
/// A timed step: it shows something, waits for the learner, and tells its node which way to leave. Most kinds only have a
/// <see cref="TimelineCR"/>.
/// </summary>
public abstract class Sequence : Component
{
    private bool _closing;

    /// <summary>None for a sequence that is no node's step.</summary>
    public IStepManager? NodeOwner { get; set; }

    /// <summary>Cancelled when the step is left: for requests and whatever else it waits for.</summary>
    protected CancellationToken Token => NodeOwner?.Token ?? CancellationToken.None;

    /// <summary>The learner skipped or went back, or there was nothing to show them.</summary>
    protected bool UserSkipTriggered { get; set; }

    /// <summary>Asked once, before anything is shown.</summary>
    public virtual bool ShouldSkip() => false;

    public virtual bool AllowUserSkip() => true;

    /// <summary>The learner wants to see the step before this one. The first step of a graph stays.</summary>
    public void Back()
    {
        if (NodeOwner?.Leads("enter") == false)
            return;
        UserSkipTriggered = true;
        NodeOwner?.OnBack();
    }

    /// <summary>The learner wants to go on without the rest of this step.</summary>
    public void RequestSkip()
    {
        if (_closing || !AllowUserSkip())
            return;
        UserSkipTriggered = true;
        if (HandleUserSkip())
            return;
        foreach (var playing in World.Scenes.FindAll<IInterruptible>())
            playing.Interrupt();
        StopRoutines();
        WatchOver(StartRoutine(CloseCR())).Forget("Skipping a step");
    }

    /// <summary>Runs work beside the timeline, such as what a button asks for. If it fails, the learner may leave the unit.</summary>
    public void Run(Task work) => WatchOver(StartRoutine(WaitForCR(work))).Forget("Working beside a step");

    protected override void OnStart()
    {
        if (_closing)
            return; // Skipped in the frame in which it was made.
        if (ShouldSkip())
            NodeOwner?.OnSkip();
        else
            WatchOver(StartRoutine(RunCR())).Forget("Playing a step");
    }

    /// <summary>True if this kind deals with the learner's skip itself.</summary>
    protected virtual bool HandleUserSkip() => false;

    protected virtual void PreTimeline() { }

    /// <summary>The step's content.</summary>
    protected virtual IEnumerator TimelineCR()
    {
        yield return null;
    }

    /// <summary>Runs after the timeline, and after a skip in its place.</summary>
    protected virtual IEnumerator PostTimelineCR()
    {
        yield return null;
        SequenceCompleted();
    }

    protected void SequenceCompleted()
    {
        if (UserSkipTriggered)
            NodeOwner?.OnSkip();
        else
            NodeOwner?.OnExit("exit");
    }

    /// <summary>A step that failed would never end: the learner hears of it, and may leave.</summary>
    private async Task WatchOver(Routine routine)
    {
        await routine;
        if (routine.HasFailed && this.Exists())
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.STEP_CANNOT_GO_ON, $"{this} failed");
    }

    private static IEnumerator WaitForCR(Task work)
    {
        yield return work;
    }

    private IEnumerator RunCR()
    {
        PreTimeline();
        yield return null;
        yield return TimelineCR();
        yield return CloseCR();
    }

    private IEnumerator CloseCR()
    {
        _closing = true;
        return PostTimelineCR();
    }
}
