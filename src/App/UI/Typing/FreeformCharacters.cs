using System.Text.RegularExpressions;

namespace Mirevo.UI.Typing;

/// <summary>The characters that an answer in each language may have.</summary>
internal static partial class FreeformCharacters
{
    // The backtracking of a match is linear here, so no text can take long.
    private const RegexOptions Options = RegexOptions.NonBacktracking;

    public static bool Allow(string text, string languageCode) => languageCode switch
    {
        "en" or "en-US" => English().IsMatch(text),
        "fr" => French().IsMatch(text),
        "de" => German().IsMatch(text),
        _ => English().IsMatch(text) || French().IsMatch(text) || German().IsMatch(text),
    };

    [GeneratedRegex("""^[a-zA-Z0-9\s.,!?'\-:…—’"“”]*$""", Options)]
    private static partial Regex English();

    [GeneratedRegex("""^[a-zA-Z0-9\s.,!?'\-:…À-ÖØ-öø-ÿœŒŸ«»—’]*$""", Options)]
    private static partial Regex French();

    [GeneratedRegex("""^[a-zA-Z0-9\s.,!?'\-:…„“äöüßÄÖÜ]*$""", Options)]
    private static partial Regex German();
}
