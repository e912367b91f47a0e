using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Submissions;

/// <summary>What the learner said, and which of it can be quoted: whole sentences, without the "and" that they began with.</summary>
internal sealed partial class Wording
{
    /// <summary>Shorter pieces say little when they stand alone.</summary>
    private const int FewestWords = 4;

    /// <summary>Nobody finds themselves in a longer quotation.</summary>
    private const int MostWords = 20;

    /// <summary>Longer sentences are taken apart where they could have ended.</summary>
    private const int LongSentence = 12;

    private readonly List<string> _pieces;

    public Wording(string text, FeedbackTexts texts)
    {
        Text = text;
        WordCount = Count(text);
        Sentences = [.. Ends().Split(text).Select(Trim).Where(static sentence => sentence.Length > 0)];
        _pieces = [.. Sentences.SelectMany(sentence => Divide(sentence, texts))
            .Select(piece => LeaveOutLead(piece, texts))
            .Where(static piece => piece.Length > 0)];
    }

    public string Text { get; }

    public int WordCount { get; }

    /// <summary>As they were said, however long.</summary>
    public IReadOnlyList<string> Sentences { get; }

    /// <summary>The pieces that say something when they stand alone.</summary>
    public IEnumerable<string> Whole => _pieces.Where(static piece => Count(piece) is >= FewestWords and <= MostWords);

    /// <summary>Null if it is too long.</summary>
    public string? Last => _pieces.LastOrDefault() is { } last && Count(last) <= MostWords ? Capitalise(last) : null;

    /// <summary>A piece that can stand alone, or null if there is none. Each number quotes another one, as far as there are several.</summary>
    public string? Quote(int number, Func<string, bool> fits)
    {
        string[] whole = [.. Whole.Where(fits)];
        return whole.Length > 0 ? Capitalise(whole[number % whole.Length]) : null;
    }

    /// <summary>A piece as a sentence of its own.</summary>
    public static string Capitalise(string piece) => piece.Length == 0 ? "" : char.ToUpperInvariant(piece[0]) + piece[1..];

    /// <returns>Null if the sentence is too long.</returns>
    public static string? QuoteWhole(string sentence, FeedbackTexts texts) =>
        Count(sentence) <= MostWords ? Capitalise(LeaveOutLead(sentence, texts)) : null;

    private static string LeaveOutLead(string piece, FeedbackTexts texts) => Trim(texts.Signs("lead").Replace(piece, "", 1));

    public static int Count(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length;

    private static string Trim(string piece) => piece.Trim(' ', ',', '.', ';', ':', '!', '?', '…', '–', '—');

    /// <summary>"I made tea, and they stayed" are two sentences; "When I made tea, they stayed" is one.</summary>
    private static IEnumerable<string> Divide(string sentence, FeedbackTexts texts)
    {
        if (Count(sentence) <= LongSentence)
            return [sentence];
        List<string> pieces = [];
        int start = 0;
        foreach (var joint in texts.Signs("joint").EnumerateMatches(sentence))
        {
            string before = sentence[start..joint.Index];
            if (Count(before) < FewestWords || Count(sentence[joint.Index..]) <= FewestWords
                || texts.Signs("condition").Match(before) is { Success: true, Index: 0 })
                continue;
            pieces.Add(before);
            start = joint.Index;
        }
        return [.. pieces, sentence[start..]];
    }

    /// <remarks>A full stop also stands in "Dr. Martin" and "z. B.", and in German in "am 12. März" and "im 2. Stock".</remarks>
    [GeneratedRegex(@"(?<=[.!?…;][”""»“]?)(?<!\b(?:[\p{L}-[I]]|Dr|Prof|Nr|Hr|Fr|St|ca|bzw|Mr|Mrs|Ms|(?:im|am|der|die|das|den|dem|zum|beim|vom) \d\d?)\.)\s+(?!(?<=\d\. )(?:Januar|Februar|März|April|Mai|Juni|Juli|August|September|Oktober|November|Dezember))|\n+")]
    private static partial Regex Ends();
}
