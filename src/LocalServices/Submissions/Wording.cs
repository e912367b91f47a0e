using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Submissions;

/// <summary>What the learner said, and which of it can be quoted.</summary>
internal sealed partial class Wording
{
    private const int MostWords = 12;

    /// <summary>Shorter pieces say little when they stand alone.</summary>
    private const int FewestWords = 4;

    private readonly List<string> _pieces = [];

    /// <param name="clause">Words that something new begins with: recognisers do not hear where a sentence ends.</param>
    public Wording(string text, Regex clause)
    {
        Text = text;
        WordCount = Split(text).Length;
        foreach (string sentence in Ends().Split(text))
            AddPieces(Split(sentence), clause);
    }

    public string Text { get; }

    public int WordCount { get; }

    /// <summary>The pieces that say something when they stand alone.</summary>
    public IEnumerable<string> Whole => _pieces.Where(static piece => Split(piece).Length >= FewestWords);

    public string Last => _pieces[^1];

    /// <summary>A piece that can stand alone. Each number quotes another one, as far as there are several.</summary>
    public string Quote(int number, Func<string, bool>? fits = null)
    {
        string[] chosen = [.. _pieces.Where(piece => fits?.Invoke(piece) != false)];
        string[] whole = [.. chosen.Intersect(Whole)];
        string[] best = whole.Length > 0 ? whole : chosen.Length > 0 ? chosen : [.. _pieces];
        return best[number % best.Length];
    }

    private static string[] Split(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    private void AddPieces(string[] words, Regex clause)
    {
        int start = 0;
        for (int i = 1; i <= words.Length; i++)
        {
            bool isLong = words.Length > MostWords && i - start >= FewestWords && words.Length - i >= FewestWords;
            if (i < words.Length && i - start < MostWords && !(isLong && BeginsClause(i)))
                continue;
            string piece = string.Join(' ', words[start..i]).Trim(' ', ',', '.', ';', ':', '!', '?', '…');
            if (piece.Length > 0)
                _pieces.Add(piece);
            start = i;
        }

        // Whoever sets commas knows better where.
        bool BeginsClause(int word) => words[word - 1].EndsWith(',')
            || (clause.IsMatch(words[word]) && !words.Skip(start + FewestWords - 1).Take(MostWords - FewestWords).Any(static one => one.EndsWith(',')));
    }

    [GeneratedRegex(@"(?<=[.!?…])\s+|\n+")]
    private static partial Regex Ends();
}
