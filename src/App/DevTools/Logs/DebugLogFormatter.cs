using System.Globalization;
using System.Text;

namespace Mirevo.DevTools.Logs;

/// <summary>Writes entries of the log as lines, each with the time at which it was made.</summary>
public static class DebugLogFormatter
{
    public enum DebugType
    {
        Console,

        /// <summary>Coloured by kind.</summary>
        RichText,
        Network,
    }

    /// <summary>Hours, minutes and seconds of the local time, in three shades.</summary>
    public static string GetTimeStamp(DateTime time) => string.Create(
        CultureInfo.InvariantCulture,
        $"[<color=#d59af9>{time:HH}</color>:<color=#d9a4fa>{time:mm}</color>:<color=#ddaefa>{time:ss}</color>] - ");

    /// <param name="message">Shown as it is: learners may have said it.</param>
    public static string FormatLogRichText(string message, LogClassification classification, DateTime time) =>
        $"{GetTimeStamp(time)}[<color=#{ColourOf(classification)}>MV {classification}</color>] {TextUtils.AsLiteral(message)}\n";

    public static string FormatLogNetwork(string message, LogClassification classification, DateTime time) =>
        $"{GetTimeStamp(time)}[{classification}] {message}\n";

    public static string FormatLogs(IEnumerable<LogEntry> entries, DebugType debugType)
    {
        var text = new StringBuilder();
        foreach (var (classification, message, time) in entries)
        {
            text.Append(debugType == DebugType.RichText
                ? FormatLogRichText(message, classification, time.ToLocalTime())
                : FormatLogNetwork(message, classification, time.ToLocalTime()));
        }
        return text.ToString();
    }

    private static string ColourOf(LogClassification classification) => classification switch
    {
        LogClassification.Transcript => "C068F6",
        LogClassification.Step => "0076FF",
        LogClassification.Network => "00FF00",
        LogClassification.Voice => "00CFFF",
        _ => "FF9416",
    };
}
