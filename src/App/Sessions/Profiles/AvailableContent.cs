using System.Text.RegularExpressions;

namespace Mirevo.Sessions.Profiles;

/// <summary>
/// Texts that say what a learner may play: "unitA(cp1,cp2),unitB" admits two checkpoints of one unit and all of another.
/// </summary>
public static partial class AvailableContent
{
    /// <summary>Stands for all units.</summary>
    public const string Everything = "*";

    /// <summary>The units in their order, each with its checkpoints; none stand for all.</summary>
    public static OrderedDictionary<string, string[]> Parse(string? text)
    {
        var units = new OrderedDictionary<string, string[]>();
        foreach (string piece in Split(text))
        {
            string[] sides = piece.Split('(', 2);
            units[sides[0]] = sides.Length == 2
                ? sides[1].Split(')')[0].Split(',', StringSplitOptions.RemoveEmptyEntries)
                : [];
        }
        return units;
    }

    /// <summary>The text with further units; those that it has already are left out.</summary>
    public static string Add(string? text, IEnumerable<string> units) =>
        string.Join(',', Split(text).Concat(units).Distinct());

    /// <summary>The one rule by which lists, counts and locks tell whether a unit may be played.</summary>
    public static bool Admits(IEnumerable<string> ids, string unitID) =>
        ids.Any(id => id == Everything || id.Equals(unitID, StringComparison.OrdinalIgnoreCase));

    private static string[] Split(string? text) => string.IsNullOrEmpty(text) ? [] : OutsideCommas().Split(text);

    [GeneratedRegex(@",(?![^()]*\))", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex OutsideCommas();
}
