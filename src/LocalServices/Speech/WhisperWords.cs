using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Whisper.net;

namespace Mirevo.LocalServices.Speech;

/// <summary>Makes words of what Whisper writes, which tells about sounds, too: "[Music]", "*coughs*", "♪ ♪".</summary>
internal static partial class WhisperWords
{
    private const double Hundredths = 100;

    /// <summary>Signs that begin and end what is no speech.</summary>
    private static readonly Dictionary<char, char> _sounds = new() { ['['] = ']', ['('] = ')', ['*'] = '*', ['♪'] = '♪' };

    /// <param name="written">The same as one text: letters such as "Ê" may be torn between tokens.</param>
    public static List<HeardWord> Read(IEnumerable<WhisperToken> tokens, string written)
    {
        var words = new List<HeardWord>();
        char? end = null;
        foreach (var word in Join(tokens, written))
        {
            string rest = word.Text;
            if (end is null && _sounds.TryGetValue(rest[0], out char closing))
                (end, rest) = (closing, rest[1..]);
            if (end is { } sign)
                end = rest.Contains(sign) ? null : end;
            else if (rest.Any(char.IsLetterOrDigit))
                words.Add(word);
            else if (words.Count > 0) // French puts a blank before some signs.
                words[^1] = words[^1] with { Text = $"{words[^1].Text}\u00A0{rest}" };
        }
        return words;
    }

    /// <summary>The same four times in a row: Whisper may have lost its way.</summary>
    public static bool AreRepeated(string text) => Repetition().IsMatch(text);

    [GeneratedRegex(@"(\b.{2,200}?)(?:\W*\1){3,}", RegexOptions.IgnoreCase)]
    private static partial Regex Repetition();

    /// <summary>
    /// A word begins with a blank, which may be a token by itself, and may have several tokens. Others than texts stand in brackets,
    /// such as "[_BEG_]".
    /// </summary>
    private static List<HeardWord> Join(IEnumerable<WhisperToken> tokens, string written)
    {
        var words = new List<HeardWord>();
        foreach (var token in tokens.Where(static token => !string.IsNullOrEmpty(token.Text) && !token.Text.StartsWith("[_", StringComparison.Ordinal)))
        {
            if (words.Count == 0 || token.Text![0] == ' ')
                words.Add(new HeardWord(token.Text!.Trim(), token.Start / Hundredths, token.End / Hundredths));
            else
                CollectionsMarshal.AsSpan(words)[^1] = words[^1] with { Text = words[^1].Text + token.Text, End = token.End / Hundredths };
        }
        words.RemoveAll(static word => word.Text.Length == 0);
        string[] texts = written.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return texts.Length == words.Count ? [.. words.Zip(texts, static (word, text) => word with { Text = text })] : words;
    }
}
