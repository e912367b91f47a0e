namespace Mirevo.Benchmarks;

/// <summary>One figure of how fast something is. Every non-abstract subclass is run by "./run bench".</summary>
public abstract class Benchmark
{
    public abstract string Name { get; }

    public virtual string Unit => "ms";

    /// <summary>Warms up, measures and gives the figure, within 30 s.</summary>
    public abstract double Measure();
}
