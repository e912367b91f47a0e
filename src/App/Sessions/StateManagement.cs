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

    /// <summary>0 if it is no number.</summary>
    public static int GetStateInt(string? expression) =>
        int.TryParse(GetStateString(expression), CultureInfo.InvariantCulture, out int number) ? number : 0;
}
