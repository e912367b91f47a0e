/*
 * Fills placeholders pass by pass until a pass changes nothing, so values may lead to further
 * placeholders.
 */
using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Core.Texts;

/// <summary>Fills placeholders such as {{userName}} with values.</summary>
public static partial class Mustache
{
    /// <summary>Values may hold placeholders themselves; those that refer to themselves end here.</summary>
    private const int MostPasses = 32;

    /// <summary>
    /// Checked between passes, so a result can be longer: "{{a}}" whose value is "{{a}}{{a}}"
    /// doubles from 5 characters and stops at 1,310,720.
    /// </summary>
    private const int MostCharacters = 1_000_000;

    public static string Replace(string expression, IReadOnlyDictionary<string, string?>? replacements)
    {
        if (replacements is null || !expression.Contains("{{", StringComparison.Ordinal))
            return expression;
        string text = expression;
        for (int pass = 0; pass < MostPasses && text.Length < MostCharacters; pass++)
        {
            // An unknown name keeps its placeholder, while a known one with a null value becomes
            // empty.
            string filled = Placeholder().Replace(
                text, match => replacements.GetValueOrDefault(match.Groups[1].Value, match.Value) ?? "");
            // A value that is just its own placeholder also ends here, without a warning.
            if (filled == text)
                return text;
            text = filled;
        }
        Log.Warning("Texts", $"Placeholders refer to themselves in \"{expression}\"");
        return text;
    }

    [GeneratedRegex(@"\{\{\s*([\w\.-]+)\s*\}\}", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex Placeholder();
}
