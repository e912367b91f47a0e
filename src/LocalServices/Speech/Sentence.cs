/*
 * Joins lower-case words into one sentence with a capital and a closing sign, and splits text into
 * such words again.
 */
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Speech;

/// <summary>Writes English words as a sentence, and takes sentences apart.</summary>
internal static partial class Sentence
{
    private static readonly HashSet<string> _questions =
    [
        "what", "who", "whose", "where", "when", "why", "how", "which", "do", "does", "did", "is", "are", "was", "were", "can",
        "could", "would", "will", "should", "have", "has", "may", "shall", "am", "isn't", "aren't", "don't", "didn't", "won't",
    ];

    /// <returns>Empty without words.</returns>
    public static string Write(IEnumerable<string> words)
    {
        string[] written = [.. words.Select(static word => word == "i" || word.StartsWith("i'", StringComparison.Ordinal) ? $"I{word[1..]}" : word)];
        if (written.Length == 0)
            return "";
        string text = string.Join(' ', written);
        // The first word alone decides the sign: "is it late" becomes "Is it late?", and "it is
        // late" becomes "It is late."
        return char.ToUpperInvariant(text[0]) + text[1..] + (_questions.Contains(written[0]) ? '?' : '.');
    }

    /// <summary>In lower case, without signs.</summary>
    public static string[] WordsOf(string text) =>
        [.. Word().Matches(text.ToLowerInvariant().Replace('’', '\'')).Select(static match => match.Value)];

    /// <summary>
    /// An apostrophe counts only between a letter or digit and a letter, so "Don't stop!" gives
    /// "don't" and "stop".
    /// </summary>
    [GeneratedRegex(@"[\p{L}\p{N}]+(?:'\p{L}+)*")]
    private static partial Regex Word();
}
