using System.Globalization;
using System.Text;

namespace Mirevo.Engine.UI.Editing;

/// <summary>Finds where a caret can go in a text: by characters as people see them, and by words.</summary>
internal sealed class TextSteps(string text)
{
    private readonly int[] _stops = [.. StringInfo.ParseCombiningCharacters(text), text.Length];

    private enum Kind
    {
        Word,
        Space,
        Sign,
    }

    public int Next(int index) => _stops[Math.Min(StopAt(index) + 1, _stops.Length - 1)];

    public int Previous(int index) => _stops[Math.Max(StopAt(index - 1), 0)];

    /// <summary>The start of the next word.</summary>
    public int NextWord(int index)
    {
        int end = WordAt(index).End;
        return end < text.Length && KindAt(end) == Kind.Space ? WordAt(end).End : end;
    }

    /// <summary>The start of this word, or of the one before.</summary>
    public int PreviousWord(int index)
    {
        var (start, _) = WordAt(index - 1);
        return start > 0 && KindAt(start) == Kind.Space ? WordAt(start - 1).Start : start;
    }

    /// <summary>The word, gap or row of signs that an index is in.</summary>
    public (int Start, int End) WordAt(int index)
    {
        if (text.Length == 0)
            return (0, 0);
        int first = Math.Clamp(StopAt(index), 0, _stops.Length - 2);
        int last = first;
        var kind = KindAt(_stops[first]);
        while (first > 0 && KindAt(_stops[first - 1]) == kind)
            first--;
        while (last < _stops.Length - 1 && KindAt(_stops[last]) == kind)
            last++;
        return (_stops[first], _stops[last]);
    }

    /// <summary>The stop before an index, or at it.</summary>
    private int StopAt(int index)
    {
        int stop = Array.BinarySearch(_stops, index);
        return stop < 0 ? ~stop - 1 : stop;
    }

    private Kind KindAt(int index)
    {
        Rune.DecodeFromUtf16(text.AsSpan(index), out var first, out _);
        if (Rune.IsLetterOrDigit(first))
            return Kind.Word;
        return Rune.IsWhiteSpace(first) ? Kind.Space : Kind.Sign;
    }
}
