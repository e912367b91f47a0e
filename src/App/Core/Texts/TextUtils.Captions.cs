using System.Text.RegularExpressions;

namespace Mirevo.Core.Texts;

/// <summary>A piece of a spoken text, and the second at which it begins.</summary>
public readonly record struct CaptionTiming(string Text, float Start);

public static partial class TextUtils
{
    /// <summary>Seconds that a reader needs.</summary>
    public static float EsimatedTimeToRead(string s) => WordCount(s) * 0.24f + 1;

    /// <summary>Pieces that fit a caption: sentences and clauses, short ones joined with what follows.</summary>
    public static List<string> SplitIntoSentences(string text, int minSentenceLength = 50)
    {
        var pieces = new List<string>();
        foreach (string clause in ClauseEnd().Split(text).Where(static clause => !string.IsNullOrWhiteSpace(clause)))
        {
            if (pieces.Count > 0 && pieces[^1].Length < minSentenceLength)
                pieces[^1] = $"{pieces[^1]} {clause.Trim()}";
            else
                pieces.Add(clause.Trim());
        }
        // Two or three words alone would be gone before they are read.
        if (pieces.Count > 1 && pieces[^1].Length < minSentenceLength / 2)
        {
            pieces[^2] = $"{pieces[^2]} {pieces[^1]}";
            pieces.RemoveAt(pieces.Count - 1);
        }
        return pieces;
    }

    /// <summary>Captions for speech without word times: each begins in proportion to its place in the text.</summary>
    public static List<CaptionTiming> GenerateCaptionTimings(
        string text, float audioDuration, int minSentenceLength = 50)
    {
        var timings = new List<CaptionTiming>();
        int offset = 0;
        foreach (string piece in SplitIntoSentences(text, minSentenceLength))
        {
            timings.Add(new CaptionTiming(piece, audioDuration * offset / text.Length));
            offset += piece.Length + 1;
        }
        return timings;
    }

    /// <summary>A blank after a mark, unless that belongs to an abbreviation such as "e.g." or "Mr.".</summary>
    [GeneratedRegex(@"(?<!\w\.\w.)(?<![A-Z][a-z]\.)(?<=[.?;:!,])\s", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ClauseEnd();
}
