namespace Mirevo.StepGraph.Activities;

/// <summary>What an activity works with.</summary>
public abstract record ActivityData
{
    /// <summary>It holds all that its handler needs.</summary>
    public abstract bool IsValid();
}
