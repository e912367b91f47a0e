namespace Mirevo.StepGraph;

/// <summary>Keeps what the learner has completed.</summary>
public interface IUnitProgress
{
    /// <summary>The graph of the current unit has come to its end.</summary>
    /// <returns>True if another unit follows by itself, as after an onboarding; the graph is left alone then.</returns>
    bool CompleteUnit();
}
