using System.Text.RegularExpressions;
using NCalc;

namespace Mirevo.Sessions.Branching;

/// <summary>
/// Such as "hasCar and not (isLate xor isTired)". A name stands for a text of the session's state: it is true unless that is
/// missing or "false". Names with blanks stand in square brackets.
/// </summary>
internal static partial class LogicExpression
{
    public static bool IsValid(string text) => text.Length > 0 && !Parse(text).HasErrors();

    public static bool IsTrue(string text, IReadOnlyDictionary<string, string?> state)
    {
        var expression = Parse(text);
        expression.EvaluateParameter += (name, value) =>
            value.Result = state.TryGetValue(name, out string? known) && known != "false";
        return Convert.ToBoolean(expression.Evaluate());
    }

    /// <summary>The parser knows "and", "or" and "not", but for the fourth word only a sign.</summary>
    private static Expression Parse(string text) =>
        new(ExclusiveOr().Replace(text, static match => match.Groups["word"].Success ? "^" : match.Value));

    /// <summary>The word, or something longer in which it could stand: a text or a name in brackets.</summary>
    [GeneratedRegex(@"\b(?<word>xor)\b|'[^']*'|""[^""]*""|\[[^\]]*\]", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ExclusiveOr();
}
