using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Submissions;

/// <summary>What the learner said, and which of it can be quoted.</summary>
internal sealed partial class Wording
{
    private const int MostWords = 12;

    /// <summary>Shorter sentences say little when they stand alone.</summary>
    private const int FewestWords = 4;

    private readonly string[] _sentences;

    public Wording(string text)
    {
        Text = text;
        WordCount = CountWords(text);
        _sentences = [.. Ends().Split(text).Select(static part => part.Trim(' ', ',', '.', '!', '?', '…')).Where(static part => part.Length > 0)];
    }

    public string Text { get; }

    public int WordCount { get; }

    public string Last => Clip(_sentences[^1]);

    /// <summary>A sentence that can stand alone; others have other numbers, so that not everything quotes the same.</summary>
    public string Quote(int number, Func<string, bool>? fits = null)
    {
        string[] chosen = [.. _sentences.Where(sentence => fits?.Invoke(sentence) != false)];
        string[] whole = [.. chosen.Where(static sentence => CountWords(sentence) >= FewestWords)];
        string[] best = whole.Length > 0 ? whole : chosen.Length > 0 ? chosen : _sentences;
        return Clip(best[number % best.Length]);
    }

    /// <summary>The words around the place where most is found.</summary>
    public string QuoteAround(MatchCollection found)
    {
        int start = found.Select(static match => match.Index)
            .MaxBy(index => found.Count(match => match.Index >= index && match.Index < index + MostWords * 5));
        int from = Text.LastIndexOfAny(['.', '!', '?', '…'], start) + 1;
        string before = Text[from..start];
        string[] lead = before.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return (lead.Length > 3 ? "…" : "") + Clip($"{string.Join(' ', lead.TakeLast(3))} {Text[start..]}".Trim());
    }

    private static int CountWords(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length;

    private static string Clip(string text)
    {
        string[] words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return words.Length <= MostWords ? string.Join(' ', words).TrimEnd(',', '.', '!', '?') : $"{string.Join(' ', words.Take(MostWords)).TrimEnd(',', '.')}…";
    }

    [GeneratedRegex(@"(?<=[.!?…])\s+|\n+")]
    private static partial Regex Ends();
}
