namespace Mirevo.Benchmarks;

/// <summary>What an evening of ten units leaves behind in the menu, compared with the first of them.</summary>
public sealed class EveningMemory : LoneBenchmark
{
    private static readonly string[] _units = ["panel-interview", "first-minute", "wrong-date", "full-hall", "other-side",
        "one-moment", "who-listens", "where-you-stand", "hold-the-thread", "no-advice"];

    public override string Name => "evening-memory";

    public override string Unit => "MB";

    protected override double MeasureAlone()
    {
        using var units = new UnitsInTurn();
        Play(units, _units[0]);
        double first = UnitsInTurn.Memory;
        foreach (string unit in _units.Skip(1))
            Play(units, unit);
        return UnitsInTurn.Memory - first;
    }

    private static void Play(UnitsInTurn units, string unit)
    {
        units.Begin(unit);
        units.Leave();
    }
}
