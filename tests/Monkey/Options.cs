using System.Globalization;

namespace Mirevo.Monkey;

/// <summary>How a run goes. On the command line: "seed=12 minutes=60 voice".</summary>
internal sealed record Options
{
    public required int Seed { get; init; }

    public double Minutes { get; init; } = 60;

    /// <summary>How often odd things happen, from 0 to 1. Some seeds hardly do any, so that units are played to their ends.</summary>
    public double Chaos { get; init; }

    /// <summary>Only begins units, each as somebody new.</summary>
    public bool OnlyStarts { get; init; }

    /// <summary>The computer takes long for each frame.</summary>
    public bool IsSlow { get; init; }

    /// <summary>There is a microphone from the start, and somebody speaks.</summary>
    public bool Speaks { get; init; }

    /// <summary>Tells everything, not only what came before a finding.</summary>
    public bool IsVerbose { get; init; }

    /// <summary>Null if no seed is given.</summary>
    public static Options? Read(string[] arguments)
    {
        var given = arguments.Select(static one => one.Split('=', 2))
            .DistinctBy(static one => one[0]) // Those of the test runner may come more than once.
            .ToDictionary(static one => one[0], static one => one.ElementAtOrDefault(1) ?? "");
        if (!given.TryGetValue("seed", out string? text))
            return null;
        int seed = int.Parse(text, CultureInfo.InvariantCulture);
        bool onlyStarts = given.ContainsKey("starts");
        return new Options
        {
            Seed = seed,
            Minutes = ReadNumber("minutes", 60),
            Chaos = ReadNumber("chaos", seed % 4 / 3.0),
            OnlyStarts = onlyStarts,
            IsSlow = given.ContainsKey("slow"),
            Speaks = given.ContainsKey("voice") || (seed % 5 == 0 && !onlyStarts),
            IsVerbose = given.ContainsKey("verbose"),
        };

        double ReadNumber(string name, double usual) =>
            given.TryGetValue(name, out string? number) ? double.Parse(number, CultureInfo.InvariantCulture) : usual;
    }
}
