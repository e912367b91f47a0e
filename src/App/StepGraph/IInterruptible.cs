namespace Mirevo.StepGraph;

/// <summary>A component that plays something for the step, such as speech, and ends it when the learner skips.</summary>
public interface IInterruptible
{
    void Interrupt();
}
