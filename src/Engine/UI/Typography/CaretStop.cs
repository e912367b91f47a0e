using System.Globalization;

namespace Mirevo.Engine.UI.Typography;

/// <summary>A place where a caret can stand: before a character of the text, at a distance from its run's left.</summary>
internal readonly record struct CaretStop(int Index, float X)
{
    /// <summary>One stop for each character as people see it, and one at the end.</summary>
    /// <param name="xOf">The place of the glyph that begins with a code unit, or null inside a ligature.</param>
    public static CaretStop[] Of(ReadOnlySpan<char> text, int start, Func<int, float?> xOf, float end)
    {
        var stops = new List<CaretStop>();
        for (int at = 0; at < text.Length; at += StringInfo.GetNextTextElementLength(text[at..]))
            stops.Add(new CaretStop(start + at, xOf(at) ?? float.NaN));
        stops.Add(new CaretStop(start + text.Length, end));
        ShareLigatures(stops);
        return [.. stops];
    }

    /// <summary>Gives each letter of a ligature the same part of its width.</summary>
    private static void ShareLigatures(List<CaretStop> stops)
    {
        for (int i = 1; i < stops.Count - 1; i++)
        {
            if (!float.IsNaN(stops[i].X))
                continue;
            int next = stops.FindIndex(i, static stop => !float.IsNaN(stop.X));
            float before = stops[i - 1].X;
            stops[i] = stops[i] with { X = before + (stops[next].X - before) / (next - i + 1) };
        }
    }
}
