using System.Globalization;

namespace Mirevo.Sessions;

/// <summary>Fills placeholders in what authors wrote with the state of the current session.</summary>
public static class StateManagement
{
    /// <summary>Empty without a session.</summary>
    public static string GetStateString(string? expression) =>
        ScenarioManager.Instance?.CurrentSession is { } session && !string.IsNullOrEmpty(expression)
            ? Mustache.Replace(expression, session.GetStates())
            : "";

    /// <summary>For texts that are shown: what learners and models wrote stands in them literally.</summary>
    public static string FillText(string text) => FillText(text, ScenarioManager.Instance?.CurrentSession);

    internal static string FillText(string text, Session? session) =>
        session is null || !text.Contains("{{", StringComparison.Ordinal)
            ? text
            : Mustache.Replace(text, session.GetStates().ToDictionary(
                static state => state.Key, static state => state.Value is null ? null : TextUtils.AsLiteral(state.Value)));

    /// <summary>0 if it is no number.</summary>
    public static int GetStateInt(string? expression) =>
        int.TryParse(GetStateString(expression), CultureInfo.InvariantCulture, out int number) ? number : 0;
}
