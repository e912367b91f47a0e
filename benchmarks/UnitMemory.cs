using System.Globalization;

namespace Mirevo.Benchmarks;

/// <summary>What the application takes in a room with three people, as the operating system sees it.</summary>
public sealed class UnitMemory : Benchmark
{
    /// <summary>Tells a new process to say what it takes.</summary>
    public const string Argument = "--unit-memory";

    public override string Name => "unit-memory";

    public override string Unit => "MB";

    public static void Show()
    {
        using var units = new UnitsInTurn();
        units.Begin("panel-interview");
        Console.WriteLine(UnitsInTurn.Memory.ToString(CultureInfo.InvariantCulture));
    }

    public override double Measure() => OwnProcess.Measure(Argument);
}
