namespace Mirevo.Benchmarks;

/// <summary>From the start of the program to the first choice.</summary>
public sealed class MenuReady : LoneBenchmark
{
    public override string Name => "menu-ready";

    protected override double MeasureAlone()
    {
        using var menu = new OpenMenu();
        return MillisecondsSinceStart;
    }
}
