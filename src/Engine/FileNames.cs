using System.Text.RegularExpressions;

namespace Mirevo.Engine;

/// <summary>Names that come from elsewhere, where other ones are possible.</summary>
public static partial class FileNames
{
    /// <summary>The name that a file or folder gets on this system.</summary>
    public static string Fit(string name) => OperatingSystem.IsWindows() ? ForWindows(name) : name;

    /// <summary>What Windows takes in no name stands there as in addresses, such as "%3F", so that two names stay two.</summary>
    public static string ForWindows(string name) => Refused().Replace(name, static found => Uri.HexEscape(found.Value[0]));

    /// <summary>Some characters everywhere, a dot or space at the end, and the first letter of devices: "con.txt" is one, too.</summary>
    [GeneratedRegex(
        """[\x00-\x1F"*:<>?|\\/]|[. ]$|^(?=(con|prn|aux|nul|com\d|lpt\d) *(\.|$)).""",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Refused();
}
