using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Error reports, and what was going on when they were made.</summary>
public static partial class DashboardReporter
{
    private static ReportDetails Details => World.Current.Services.Get<ReportDetails>();

    /// <summary>Goes with every later report; an empty value removes it.</summary>
    public static void SetUserMetadata(string key, string value) => Details.Values[NormalizeKey(key)] = value;

    public static void Send(string logTitle, string stackTrace) =>
        Log.Error("Report", $"{logTitle} ({Details})\n{stackTrace}");

    private static string NormalizeKey(string key) =>
        OtherCharacters().Replace(key, "_").Trim('_').ToUpperInvariant();

    [GeneratedRegex("[^A-Za-z0-9]+", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex OtherCharacters();
}

/// <summary>Details such as the current step, by key.</summary>
public sealed class ReportDetails
{
    public SortedDictionary<string, string> Values { get; } = [];

    public override string ToString() =>
        string.Join(", ", Values.Where(static entry => entry.Value.Length > 0).Select(static entry => $"{entry.Key}={entry.Value}"));
}
