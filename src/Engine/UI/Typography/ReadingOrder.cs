using System.Text;

namespace Mirevo.Engine.UI.Typography;

/// <summary>Which way text runs.</summary>
internal static class ReadingOrder
{
    /// <summary>Brings the runs of a line from the order of the text to that on the screen, from left to right.</summary>
    public static void Arrange(List<GlyphRun> runs)
    {
        for (int level = 2; level > 0; level--)
        {
            int end = 0;
            for (int start = 0; start < runs.Count; start = end + 1)
            {
                end = start;
                while (end < runs.Count && runs[end].Level >= level)
                    end++;
                runs.Reverse(start, end - start);
            }
        }
    }

    /// <summary>What the first letter says; null without letters.</summary>
    public static bool? IsRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            if (Rune.IsLetter(rune))
                return IsRightToLeft(rune.Value);
        }
        return null;
    }

    /// <summary>Hebrew, Arabic and their neighbours.</summary>
    private static bool IsRightToLeft(int letter) => letter
        is (>= 0x0590 and <= 0x08FF) or (>= 0xFB1D and <= 0xFDFF) or (>= 0xFE70 and <= 0xFEFF)
        or (>= 0x10800 and <= 0x10FFF) or (>= 0x1E800 and <= 0x1EFFF);
}
