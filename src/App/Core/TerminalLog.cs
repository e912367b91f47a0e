using System.Globalization;
using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Writes the log to the terminal; colour tags become its colours, or nothing in a file.</summary>
public static partial class TerminalLog
{
    public static void Write(LogLine line) => Console.Error.WriteLine(ColourTag().Replace(line.ToString(), Paint));

    private static string Paint(Match tag)
    {
        if (Console.IsErrorRedirected)
            return tag.Groups[2].Value;
        int colour = int.Parse(tag.Groups[1].Value, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return $"\e[38;2;{colour >> 16};{colour >> 8 & 255};{colour & 255}m{tag.Groups[2].Value}\e[0m";
    }

    [GeneratedRegex("<color=#([0-9A-F]{6})>(.*?)</color>", RegexOptions.None, matchTimeoutMilliseconds: 1000)]
    private static partial Regex ColourTag();
}
