using System.Text.RegularExpressions;

namespace Mirevo.Core.Texts;

/// <summary>
/// Phrase lists are written by authors: "thank you|thanks, great question|good question". The first of an entry stands
/// for all its alternatives.
/// </summary>
public static partial class TextUtils
{
    private static readonly TimeSpan _longestMatch = TimeSpan.FromSeconds(1);

    /// <summary>Splits at any of the characters and trims the parts; empty ones stay.</summary>
    public static string[] SplitAndCleanCSV(string? csv, bool toLower = false, params char[] delimiter)
    {
        if (csv is null)
            return [];
        return (toLower ? csv.ToLowerInvariant() : csv).Split(delimiter, StringSplitOptions.TrimEntries);
    }

    /// <summary>The first phrase of each entry.</summary>
    public static string[] RemoveAlternativesAndCleanup(string phrasesCsv) =>
        [.. SplitAndCleanCSV(phrasesCsv, toLower: false, ',').Select(static entry =>
            entry.IndexOf('|') is > 0 and var bar ? entry[..bar] : entry)];

    /// <summary>The first phrases of the entries that were said, as whole words.</summary>
    public static string[] GetKeywordMatchesOrAlternatives(string transcript, string phraseList) =>
        FindMatchedPhrasesIn(transcript, CreatePhraseAlternativesMap(phraseList));

    /// <summary>Leads from each phrase in lower case to the first one of its entry.</summary>
    public static OrderedDictionary<string, string> CreatePhraseAlternativesMap(string keywordsCSV)
    {
        var map = new OrderedDictionary<string, string>();
        foreach (string entry in SplitAndCleanCSV(keywordsCSV, toLower: true, ','))
        {
            string[] phrases = SplitAndCleanCSV(entry, toLower: false, '|');
            foreach (string phrase in phrases)
                map[phrase] = phrases[0];
        }
        return map;
    }

    public static string[] FindMatchedPhrasesIn(
        string transcript, IReadOnlyDictionary<string, string> phraseAlternativesMap)
    {
        string said = Plain(transcript);
        return [.. phraseAlternativesMap
            .Where(static entry => entry.Key.Length > 0) // Authors leave a comma at the end.
            .Where(entry => Regex.IsMatch(said, WholeWords(entry.Key), RegexOptions.None, _longestMatch))
            .Select(static entry => entry.Value)
            .Distinct()];
    }

    /// <summary>How often phrases of a list were said, in whatever form.</summary>
    public static int CountPhrases(string transcript, string phraseList)
    {
        string said = Plain(transcript);
        return SplitAndCleanCSV(phraseList, toLower: true, ',', '|').Distinct().Where(static phrase => phrase.Length > 0)
            .Sum(phrase => new Regex(WholeWords(phrase), RegexOptions.None, _longestMatch).Count(said));
    }

    /// <summary>
    /// Finds a pattern with "?" for any character and "*" for any run of them, anywhere in the text. Other signs mean
    /// what they mean in a regular expression, but for the dot and the backslash.
    /// </summary>
    public static bool IsLike(string text, string? pattern, bool caseSensitive = false)
    {
        if (string.IsNullOrEmpty(pattern))
            return false;
        string expression = pattern.Replace(@"\", @"\\").Replace(".", @"\.")
            .Replace("?", ".").Replace("*", ".*?").Replace(" ", @"\s");
        return Regex.IsMatch(text, expression, caseSensitive ? RegexOptions.None : RegexOptions.IgnoreCase, _longestMatch);
    }

    /// <summary>Speech services write other apostrophes than authors.</summary>
    private static string Plain(string text) => text.ToLowerInvariant().Replace('’', '\'');

    private static string WholeWords(string phrase) => $@"\b{Regex.Escape(Plain(phrase))}\b";
}
