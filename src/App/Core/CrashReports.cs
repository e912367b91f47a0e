using System.Globalization;
using Mirevo.Engine.Timing;

namespace Mirevo.Core;

/// <summary>Reports on this computer, a file each: what failed, what was going on, and the last lines of the log.</summary>
public sealed class CrashReports(ApplicationFolders folders, LogBook log, Clock clock)
{
    private const int LogLines = 50;
    private const int MostReports = 100;

    private readonly string _folder = Path.Combine(folders.PersistentData, "reports");

    /// <summary>Details such as the current step, by key.</summary>
    public SortedDictionary<string, string> Metadata { get; } = [];

    public void Write(string title, string stackTrace)
    {
        string time = clock.UtcNow.ToString("yyyy-MM-dd HH.mm.ss.fff", CultureInfo.InvariantCulture);
        // What learners said stays out.
        var lines = log.Entries.Where(static entry => entry.Classification != LogClassification.Transcript).TakeLast(LogLines);
        var details = Metadata.Where(static entry => entry.Value.Length > 0);
        string text = $"""
            {title}
            {BuildInfo.ProductName} {BuildInfo.Version}, {time} UTC

            {string.Join('\n', details.Select(static entry => $"{entry.Key} = {entry.Value}"))}

            {stackTrace}

            {string.Join('\n', lines.Select(static entry => $"[{entry.Classification}] {entry.Message}"))}

            """;
        SafeFile.WriteText(Path.Combine(_folder, $"{time}.txt"), text);
        foreach (string old in Directory.GetFiles(_folder).Order(StringComparer.Ordinal).SkipLast(MostReports))
            File.Delete(old);
    }
}
