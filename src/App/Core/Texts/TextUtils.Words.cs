using System.Text.RegularExpressions;

namespace Mirevo.Core.Texts;

public static partial class TextUtils
{
    private static readonly char[] _wordEnds = [' ', '.', ',', '!', '?', ';', ':'];

    public static int WordCount(string s) => s.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length;

    /// <summary>Most of an answer was typed, or heard well. Otherwise nobody judges its words.</summary>
    /// <param name="clear">What of it was.</param>
    public static bool IsUnderstood(string answer, string clear)
    {
        const float Most = 0.75f;
        int words = WordCount(answer);
        return words > 0 && WordCount(clear) >= words * Most;
    }

    /// <summary>The words of each sentence. Every further blank between two words counts one more.</summary>
    public static int[] GetWordCountInSentences(string text) =>
        [.. text.TrimEnd().Split(['.', '!', '?'], StringSplitOptions.RemoveEmptyEntries)
            .Select(static sentence => sentence.Trim().Count(char.IsWhiteSpace) + 1)];

    /// <summary>Runs of plain letters and digits; an apostrophe parts a word in two.</summary>
    /// <param name="allowDuplicates">Text order with repeats; otherwise sorted, each once.</param>
    public static string[] ExtractWords(string transcript, bool allowDuplicates = false)
    {
        var words = string.Concat(transcript.Select(static c => char.IsAsciiLetterOrDigit(c) ? c : ' '))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return allowDuplicates ? words : [.. words.Order(StringComparer.CurrentCulture).Distinct()];
    }

    /// <summary>How often each of the words occurs; those that do not are missing.</summary>
    public static Dictionary<string, int> CountOccurrencesOf(string haystack, IEnumerable<string> needles)
    {
        var words = ExtractWords(haystack.ToLowerInvariant(), allowDuplicates: true)
            .CountBy(static word => word).ToDictionary();
        return needles.Distinct().Where(words.ContainsKey).ToDictionary(static needle => needle, needle => words[needle]);
    }

    /// <summary>How many different words of one text, longer than the limit, another one has.</summary>
    public static int CountMatchingWordsFrom(string haystack, string match, int ignoreWordsLessThanCharCount = 3) =>
        ExtractWords(match).Count(word => word.Length > ignoreWordsLessThanCharCount
            && CountOccuranceInString(word, haystack, wordOnly: true) > 0);

    /// <summary>The last words of a long text, behind an ellipsis.</summary>
    /// <param name="letters">The most that is kept.</param>
    public static string KeepEnd(string text, int letters)
    {
        if (text.Length <= letters)
            return text;
        int blank = text.IndexOf(' ', text.Length - letters);
        return $"…{text[(blank < 0 ? text.Length - letters : blank + 1)..]}";
    }

    /// <summary>The last whole sentences of a long text; of a last one that is too long, its end.</summary>
    /// <param name="letters">The most that is kept.</param>
    public static string KeepLastSentences(string text, int letters)
    {
        if (text.Length <= letters)
            return text;
        var starts = SentenceStart().Matches(text).Select(static match => match.Index);
        return starts.FirstOrDefault(start => text.Length - start <= letters) is > 0 and var first ? text[first..] : KeepEnd(text, letters);
    }

    /// <param name="wordOnly">Skips those that a letter follows; what stands before is not looked at.</param>
    public static int CountOccuranceInString(string needle, string haystack, bool wordOnly = false)
    {
        if (needle.Length == 0)
            return 0;
        int count = 0;
        int at = haystack.IndexOf(needle, StringComparison.Ordinal);
        while (at >= 0)
        {
            int end = at + needle.Length;
            if (!wordOnly || end == haystack.Length || !char.IsLetter(haystack[end]))
                count++;
            at = haystack.IndexOf(needle, end, StringComparison.Ordinal);
        }
        return count;
    }

    /// <summary>Compares the sets of words; 1 asks for the same ones, in whatever order.</summary>
    public static bool AreStringsSimilar(string text1, string text2, float threshold)
    {
        var (one, other) = (Words(text1), Words(text2));
        int most = Math.Max(one.Count, other.Count);
        return most > 0 && one.Count(other.Contains) / (float)most >= threshold;
    }

    private static HashSet<string> Words(string text) =>
        [.. text.ToLowerInvariant().Split(_wordEnds, StringSplitOptions.RemoveEmptyEntries)];

    [GeneratedRegex(@"(?<=[.!?…][”»“""]?\s)\S", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex SentenceStart();
}
