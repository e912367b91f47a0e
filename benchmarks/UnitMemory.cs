namespace Mirevo.Benchmarks;

/// <summary>What the application takes in a room with three people, as the operating system sees it.</summary>
public sealed class UnitMemory : LoneBenchmark
{
    public override string Name => "unit-memory";

    public override string Unit => "MB";

    protected override double MeasureAlone()
    {
        using var units = new UnitsInTurn();
        units.Begin("panel-interview");
        return UnitsInTurn.Memory;
    }
}
