/*
 * Takes a launch link apart: the constructor parses it once, and the properties and the query
 * lookup read from the result. With an empty or unreadable link they all give null.
 */
using Mirevo.Engine;

namespace Mirevo.Core.Launching;

/// <summary>The link of an outside launch: .../activity/MODULE/CUSTOMISATION?region=...&amp;account=...</summary>
public sealed class LaunchLink
{
    private readonly Uri? _address;

    public LaunchLink(string link)
    {
        if (link.Length > 0 && !Uri.TryCreate(link, UriKind.Absolute, out _address))
            Log.Error("Launch", "The launch link is no address");
    }

    public string? ModuleId => PathPiece(1);

    public string? CustomisationId => PathPiece(2);

    /// <summary>Empty for a parameter without a value, null for none.</summary>
    public string? GetQueryParameter(string name)
    {
        foreach (string piece in (_address?.Query ?? "").TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // Splits at the first "=" only, so "a=b=c" gives "b=c" for "a".
            string[] sides = piece.Split('=', 2);
            if (Uri.UnescapeDataString(sides[0]) == name)
                return sides.Length == 2 ? Uri.UnescapeDataString(sides[1]) : "";
        }
        return null;
    }

    /// <summary>
    /// Counts from 0 without empty pieces: in /activity/unit_1/c2, 1 is "unit_1" and 2 is "c2".
    /// </summary>
    private string? PathPiece(int number) => _address?.AbsolutePath
        .Split('/', StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(number);
}
