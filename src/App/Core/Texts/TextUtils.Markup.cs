using System.Net;
using System.Text.RegularExpressions;

namespace Mirevo.Core.Texts;

public static partial class TextUtils
{
    /// <summary>Shows the links of a rich text as such.</summary>
    public static string FormatLinks(string s) => s
        .Replace("<link", "<#FF9416><b><u><link")
        .Replace("</link>", "</link></b></u></color>");

    /// <summary>
    /// Takes the effect from all tags, for what learners, classes and models wrote and one of our texts quotes.
    /// </summary>
    public static string AsLiteral(string s) => s.Replace("<", "<\u2060").Replace("{{", "{\u2060{"); // A joiner that cannot be seen.

    /// <summary>
    /// French has blanks before some marks and inside its quotes; authors type plain ones. No line may begin with a mark.
    /// </summary>
    public static string KeepMarks(string text, string language) =>
        language.StartsWith("fr", StringComparison.Ordinal) ? BlankAtMark().Replace(text, "\u00A0") : text;

    /// <summary>Punctuation goes, apostrophes stay: what was heard can be compared with what was expected.</summary>
    public static string StripPunctuation(string s) =>
        string.Concat(s.Replace('’', '\'').Where(static c => c == '\'' || !char.IsPunctuation(c)));

    /// <summary>Plain letters and digits only.</summary>
    public static string RemoveSpecialCharactersFromString(string s) => string.Concat(s.Where(char.IsAsciiLetterOrDigit));

    /// <summary>HTML as plain text with its paragraphs, line breaks and list items.</summary>
    public static string StripHtmlTagsWithBasicFormatting(string text)
    {
        text = LineEndTag().Replace(text, "\n");
        text = ListItemTag().Replace(text, "- ");
        // Some texts were encoded twice on their way.
        text = WebUtility.HtmlDecode(AnyTag().Replace(text, "").Replace("&amp;", "&", StringComparison.OrdinalIgnoreCase));
        return ManyLineFeeds().Replace(text, "\n\n").Trim();
    }

    [GeneratedRegex(" (?=[?!:;»])|(?<=«) ", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex BlankAtMark();

    [GeneratedRegex(@"</p>|</li>|<br\s*/?>", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex LineEndTag();

    [GeneratedRegex("<li[^>]*>", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ListItemTag();

    [GeneratedRegex("<[^>]*>", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex AnyTag();

    [GeneratedRegex(@"\n{3,}", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ManyLineFeeds();
}
