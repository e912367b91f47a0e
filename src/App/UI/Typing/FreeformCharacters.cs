using System.Text.RegularExpressions;

namespace Mirevo.UI.Typing;

/// <summary>
/// The characters that a typed answer may have. All languages share them: names and loan words bring their letters along,
/// and keyboards differ in their quotes.
/// </summary>
internal static partial class FreeformCharacters
{
    // The backtracking of a match is linear here, so no text can take long.
    private const RegexOptions Options = RegexOptions.NonBacktracking;

    public static bool Allow(string text) => European().IsMatch(text);

    /// <summary>Letters with the accents of all European languages; digits; usual punctuation; what stands beside a number; what joins, as in “24/7”.</summary>
    [GeneratedRegex("""^[a-zA-ZÀ-ÖØ-öø-ſẀ-ẅỲỳẞȘ-ț\u0300-\u036F0-9\s.,;:!?¡¿…()'’‘‚"“”„«»‹›\-–—%€$£/&+°]*$""", Options)]
    private static partial Regex European();
}
