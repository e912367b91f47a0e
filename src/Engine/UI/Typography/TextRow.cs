using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Typography;

/// <summary>One line of a laid out text.</summary>
internal sealed class TextRow
{
    /// <summary>Arabic letters reach further up and down.</summary>
    private const float MoreInArabic = 4;

    /// <summary>The side of the box on which it stands.</summary>
    private float _origin;

    /// <summary>From left to right, apart from a bullet, which may stand before or after its text.</summary>
    public List<GlyphRun> Runs { get; } = [];

    public required int Start { get; init; }

    /// <summary>After the white space or line end that closes the line.</summary>
    public int End { get; set; }

    /// <summary>Its language is read from right to left.</summary>
    public required bool ReadsFromRight { get; init; }

    /// <summary>It stands on the right, as all text does in an Arabic interface.</summary>
    public required bool StandsRight { get; init; }

    public required float Top { get; init; }

    public float Height { get; private set; }

    public float Bottom => Top + Height;

    /// <summary>From the top of the text.</summary>
    public float Baseline { get; private set; }

    /// <summary>How far the line reaches from the side where it starts.</summary>
    public float Extent { get; private set; }

    /// <summary>Puts runs, which come in the order of the text, behind an indent.</summary>
    public void Add(List<GlyphRun> runs, float indent)
    {
        ReadingOrder.Arrange(runs);
        float width = runs.Where(static run => !run.Hangs).Sum(static run => run.Width);
        float hangingLeft = runs.TakeWhile(static run => run.Hangs).Sum(static run => run.Width);
        // Until the width of the text is known, what stands on the right counts from there.
        float left = (StandsRight ? -indent - width : indent) - hangingLeft;
        foreach (var run in runs)
        {
            run.Left = left;
            left = run.Right;
            End = Math.Max(End, run.End);
        }
        Extent = indent + width;
        Runs.AddRange(runs);
    }

    /// <summary>Makes the line as high as its largest letters need.</summary>
    public void SetHeight(TypeStyle type)
    {
        float size = Runs.Count == 0 ? type.Size : Runs.Max(static run => run.Font.Size);
        Height = type.At(size).Line + (ReadsFromRight ? MoreInArabic : 0);
        Baseline = Top + Height / 2 + Fonts.Shared.MiddleAboveBaseline * size;
    }

    /// <summary>Puts the line to its place in a box; again for another box.</summary>
    public void Align(Align align, float width)
    {
        float offset = align.Offset(width - Extent);
        float origin = StandsRight ? width - offset : offset;
        foreach (var run in Runs)
            run.Left += origin - _origin;
        _origin = origin;
    }

    /// <summary>Where a caret before the character stands: behind the one that was read last.</summary>
    public float XOf(int index)
    {
        var run = Runs.Find(run => run.Start < index && index <= run.End) ?? Runs.Find(run => run.Start == index);
        return run?.XOf(index) ?? _origin;
    }

    /// <summary>The place for the caret that is nearest, never that on the next line.</summary>
    public int IndexAt(float x, bool isLast)
    {
        int end = isLast ? End : Math.Max(Start, End - 1);
        var run = Runs.Find(run => x >= run.Left && x < run.Right);
        if (run is null)
            return Runs.TrueForAll(run => x < run.Left) == ReadsFromRight ? end : Start;
        var nearest = run.Stops.MinBy(stop => Math.Abs(run.Left + stop.X - x));
        return Math.Min(nearest.Index, end);
    }
}
