using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>Something that the learner said, prepared for looking into it.</summary>
internal sealed partial class SaidWords
{
    private const int MostWordsToQuote = 9;
    private const int MostLettersToQuote = 60;
    private const int LongestSentenceToQuote = 20;
    private const int LongestTurnToQuote = 14;

    /// <summary>A clause that begins so is quoted without it. "No operation" says something else without its "no".</summary>
    private static readonly Dictionary<string, string> _leads = new()
    {
        ["en"] = "and|but|because|so|well|(yes|no|look)(?=,)",
        ["fr"] = "et|mais|alors|(oui|non|bon|écoutez)(?=,)",
        ["de"] = "und|aber|also|na ja|(ja|nein|sehen Sie)(?=,)",
    };

    private readonly string? _quotable;

    /// <param name="quotable">What of it was typed, or heard well; null for all of it.</param>
    public SaidWords(string text, string? quotable = null)
    {
        _quotable = quotable;
        Text = text.Trim();
        Plain = MakePlain(Text);
    }

    public string Text { get; }

    /// <summary>What somebody is sure to have said.</summary>
    public string Sure => _quotable ?? Text;

    /// <summary>In small letters without accents, each where it is in the text.</summary>
    public string Plain { get; }

    /// <summary>Those in it, else all of it: "Tell me more."</summary>
    public IReadOnlyList<string> Questions => [.. WithMarks().Matches(Plain).Select(static question => question.Value).DefaultIfEmpty(Plain)];

    /// <summary>It consists of questions.</summary>
    public bool OnlyAsks => Sentences().Matches(Plain).All(static sentence => sentence.Value.TrimEnd().EndsWith('?'));

    /// <summary>Whether the other can answer any question in it: "How was it? Awful?"</summary>
    /// <param name="topics">All that it may be about.</param>
    public bool CanBeAnswered(string topics, string language) =>
        Questions.Any(question => SmallWords.MakeSense(question, topics, language));

    /// <summary>Whether there is anything to take up.</summary>
    /// <param name="topics">All that was told.</param>
    public bool MakesSense(string topics, string language) => Sure.Length > 0 && SmallWords.MakeSense(Sure, topics, language);

    public static string MakePlain(string text)
    {
        var plain = new StringBuilder(text.Length);
        foreach (char letter in text)
        {
            char bare = letter is '’' or '‘' or '`' ? '\''
                : char.IsSurrogate(letter) ? letter
                : letter.ToString().Normalize(NormalizationForm.FormD)[0];
            plain.Append(char.ToLower(bare, CultureInfo.InvariantCulture));
        }
        return plain.ToString();
    }

    /// <summary>Only letters and single blanks: whoever says the same again may set other commas.</summary>
    public static string MakeBare(string text) => Others().Replace(MakePlain(text), " ").Trim();

    /// <summary>The beginnings of the longer words, by which two texts are found to be about the same.</summary>
    public static HashSet<string> StemsOf(string text) =>
        [.. LongWords().Matches(MakePlain(text)).Select(static word => word.Value[..5]).Where(static stem => !_common.Contains(stem))];

    public static int CountWords(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length;

    /// <summary>A clause without the "and" or "but" that tied it to another.</summary>
    public static string LeaveOutLead(string clause, string language) =>
        Regex.Replace(clause, $@"^((?:{_leads[language]})\b[ ,]*)+", "", RegexOptions.IgnoreCase).Trim();

    /// <returns>The code of one of the languages in which scripts are written.</returns>
    public static string GuessLanguage(string text) => _small.MaxBy(language => Regex.Count(MakePlain(text), $@"\b({language.Value})\b")).Key;

    /// <summary>A piece as a sentence of its own; null if it was not heard well.</summary>
    public string? Cut(Range place) => !MayQuote(Text[place]) ? null : Capitalise(Text[place].Trim(' ', ',', '.', ';', ':', '!', '?', '…'));

    /// <summary>All of it, if it is short; else the sentence that it is about.</summary>
    /// <param name="end">Where the words end that it is about; null for the last sentence.</param>
    public string? QuoteTurn(int? end, string language) =>
        CountWords(Text) <= LongestTurnToQuote && MayQuote(Text) ? Capitalise(LeaveOutLead(Text, language)) : QuoteSentence(end, language);

    /// <summary>The sentence that it is about; of a very long one the clause. Null if that is too long as well.</summary>
    /// <param name="end">Where the words end that it is about; null for the last sentence.</param>
    public string? QuoteSentence(int? end, string language)
    {
        var sentences = Sentences().Matches(Text);
        string? sentence = (sentences.FirstOrDefault(one => one.Index + one.Length >= end) ?? sentences.LastOrDefault())?.Value.Trim();
        return sentence is not null && MayQuote(sentence) && CountWords(sentence) <= LongestSentenceToQuote
            ? Capitalise(LeaveOutLead(sentence, language))
            : Quote(end, language);
    }

    /// <summary>The clause that somebody else can say back, or null if none is short enough.</summary>
    /// <param name="end">Where the words end that it is about; null for the last clause of several words.</param>
    public string? Quote(int? end, string language)
    {
        if (FindClause(end)?.Trim(' ', '.', '!', '?', '…') is not { } clause || !MayQuote(clause))
            return null;
        string quote = LeaveOutLead(clause, language);
        return CountWords(quote) is >= 2 and <= MostWordsToQuote && quote.Length <= MostLettersToQuote ? Capitalise(quote) : null;
    }

    /// <summary>What stood behind some words of a text: a question stays one.</summary>
    public static string MarkBehind(string words, string text, string language) =>
        !Regex.IsMatch(text, $@"{Regex.Escape(words)}\s*\?", RegexOptions.IgnoreCase) ? "."
        : language == "fr" ? "\u202F?"
        : "?";

    private string? FindClause(int? end)
    {
        if (end is null && CountWords(Text) <= MostWordsToQuote && Sentences().Count(Text) == 1)
            return Text; // Of "somebody, whom I ask", neither half stands alone.
        var clauses = Clauses().Matches(Text).AsEnumerable();
        return (end is { } place
            ? clauses.FirstOrDefault(one => one.Index + one.Length > place - 1)
            : clauses.LastOrDefault(static one => CountWords(one.Value) > 1))?.Value;
    }

    private bool MayQuote(string piece) => _quotable?.Contains(piece, StringComparison.Ordinal) != false;

    /// <summary>Words that no sentence does without.</summary>
    private static readonly Dictionary<string, string> _small = new()
    {
        ["en"] = "the|and|you|it|is|was|that|of|my",
        ["fr"] = "le|la|les|et|vous|est|c'est|une?|que|ca",
        ["de"] = "der|die|das|und|sie|ist|war|nicht|ich|ein",
    };

    /// <summary>What questions begin with tells nothing of what they are about.</summary>
    private static readonly HashSet<string> _common =
    [
        "yeste", "geste", "there", "their", "about", "which", "would", "could", "where", "waren", "hatte", "haben", "etait", "avais",
        "avait", "etais", "votre", "notre", "quell", "pourq", "comme",
    ];

    private static string Capitalise(string text) => text.Length == 0 ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    [GeneratedRegex(@"[^.!?;:,…–—]+")]
    private static partial Regex Clauses();

    [GeneratedRegex(@"[^.!?…]+[.!?…]*")]
    private static partial Regex Sentences();

    [GeneratedRegex(@"[^.!?]+\?")]
    private static partial Regex WithMarks();

    [GeneratedRegex(@"[^\p{L}\p{N}]+")]
    private static partial Regex Others();

    [GeneratedRegex(@"\w{5,}")]
    private static partial Regex LongWords();
}
