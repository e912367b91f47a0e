using System.Globalization;
using System.Text.RegularExpressions;
using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Reports on this computer, a file each: what failed, what was going on, and the last lines of the log.</summary>
public sealed class CrashReports(ApplicationFolders folders, LogBook log, World world)
{
    private const int LogLines = 50;
    private const int MostReports = 100;

    private readonly string _folder = Path.Combine(folders.PersistentData, "reports");
    private readonly HashSet<string> _known = [];

    /// <summary>Names of learners, which may stand anywhere in the log.</summary>
    public HashSet<string> Names { get; } = [];

    /// <summary>Details such as the current step, by key.</summary>
    public SortedDictionary<string, string> Metadata { get; } = [];

    /// <summary>Reports an exception that was logged, on any thread. The same one may come back in every frame: once is enough.</summary>
    public void Add(LogLine line)
    {
        if (line.Error is not { } error)
            return;
        world.Tasks.Post(
            _ =>
            {
                if (_known.Add($"{error.GetType()}{error.StackTrace}"))
                    Write(line.Message, error.ToString());
            },
            null);
    }

    public void Write(string title, string stackTrace)
    {
        string time = world.Clock.UtcNow.ToString("yyyy-MM-dd HH.mm.ss.fff", CultureInfo.InvariantCulture);
        try
        {
            SafeFile.WriteText(Path.Combine(_folder, $"{time}.txt"), WithoutNames(Describe(title, stackTrace, time)));
            foreach (string old in Directory.GetFiles(_folder).Order(StringComparer.Ordinal).SkipLast(MostReports))
                PatientFile.Delete(old);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Without the exception itself, which would want a report.
            Log.Warning("Report", $"The report could not be kept: {error.Message}");
        }
    }

    private string WithoutNames(string text) =>
        Names.OrderByDescending(static name => name.Length).Aggregate(text, static (shown, name) => Regex.Replace(
            shown, $@"(?<!\w){Regex.Escape(name)}(?!\w)", "(a learner)", RegexOptions.CultureInvariant, TimeSpan.FromSeconds(1)));

    private string Describe(string title, string stackTrace, string time)
    {
        // What learners said stays out.
        var lines = log.Entries.Where(static entry => entry.Classification != LogClassification.Transcript).TakeLast(LogLines);
        var details = Metadata.Concat(Stay.InUnit.Get<UnitMetadata>()).Where(static entry => entry.Value.Length > 0);
        return $"""
            {title}
            {BuildInfo.ProductName} {BuildInfo.Version}, {time} UTC

            {string.Join('\n', details.Select(static entry => $"{entry.Key} = {entry.Value}"))}

            {stackTrace}

            {string.Join('\n', lines.Select(static entry => $"{entry.Time:HH:mm:ss} [{entry.Classification}] {entry.Message}"))}

            """;
    }
}

/// <summary>Details that are over with the unit.</summary>
internal sealed class UnitMetadata : SortedDictionary<string, string>;
