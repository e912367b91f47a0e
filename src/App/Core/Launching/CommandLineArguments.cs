namespace Mirevo.Core.Launching;

/// <summary>Process arguments of the form "-module unit_1", by name in lower case.</summary>
public static class CommandLineArguments
{
    /// <returns>Null for an option without a value.</returns>
    public static Dictionary<string, string?> Parse(IReadOnlyList<string> arguments)
    {
        var options = new Dictionary<string, string?>();
        for (int i = 0; i < arguments.Count; i++)
        {
            if (!arguments[i].StartsWith('-'))
                continue;
            if (i + 1 < arguments.Count && !arguments[i + 1].StartsWith('-'))
                options[arguments[i].ToLowerInvariant()] = WithoutQuotes(arguments[++i]);
            else
                options[arguments[i]] = null;
        }
        return options;
    }

    private static string WithoutQuotes(string value) =>
        value.Length >= 2 && value.StartsWith('"') && value.EndsWith('"') ? value[1..^1] : value;
}
