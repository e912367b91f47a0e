namespace Mirevo.Benchmarks;

/// <summary>What 30 changes of rooms with people leave behind, as the operating system sees it.</summary>
public sealed class StageMemory : Benchmark
{
    private const double Megabyte = 1 << 20;
    private const int Changes = 30;

    public override string Name => "stage-memory";

    public override string Unit => "MB";

    public override double Measure()
    {
        using var unit = new PlayedUnit();
        for (int i = 0; i < 6; i++)
            unit.ChangeRoom();
        long before = Environment.WorkingSet;
        for (int i = 0; i < Changes; i++)
            unit.ChangeRoom();
        return (Environment.WorkingSet - before) / Megabyte;
    }
}
