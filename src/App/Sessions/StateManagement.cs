using System.Globalization;
using System.Text.RegularExpressions;

namespace Mirevo.Sessions;

/// <summary>
/// Fills placeholders in what authors wrote: {{name}} with the state of the current session, {{session.userName}} and its like
/// with other <see cref="Parameters"/>.
/// </summary>
public static partial class StateManagement
{
    /// <summary>Empty without a session.</summary>
    public static string GetStateString(string? expression) =>
        ScenarioManager.Instance?.CurrentSession is { } session && !string.IsNullOrEmpty(expression)
            ? Mustache.Replace(FillParameters(expression, static value => value), session.GetStates())
            : "";

    /// <summary>For texts that are shown: what learners and models wrote stands in them literally.</summary>
    public static string FillText(string text) => FillText(text, ScenarioManager.Instance?.CurrentSession);

    /// <summary>The text of a term. Both may have placeholders.</summary>
    public static string GetText(string term) => FillText(Localisation.GetText(FillText(term)));

    internal static string FillText(string text, Session? session) =>
        session is null || !text.Contains("{{", StringComparison.Ordinal)
            ? text
            : Mustache.Replace(FillParameters(text, TextUtils.AsLiteral), session.GetStates().ToDictionary(
                static state => state.Key, static state => state.Value is null ? null : TextUtils.AsLiteral(state.Value)));

    /// <summary>Only where the author put them: what learners wrote must not ask for settings.</summary>
    internal static string FillParameters(string text, Func<string, string> quote) => Parameter().Replace(
        text, match => Parameters.Exists(match.Groups[1].Value) ? quote(Parameters.Get(match.Groups[1].Value) ?? "") : match.Value);

    [GeneratedRegex(@"\{\{\s*((?:config|customisation|session)\.[\w\./-]+)\s*\}\}", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex Parameter();

    /// <summary>0 if it is no number.</summary>
    public static int GetStateInt(string? expression) =>
        int.TryParse(GetStateString(expression), CultureInfo.InvariantCulture, out int number) ? number : 0;
}
