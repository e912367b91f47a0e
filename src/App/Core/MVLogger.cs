using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>The application's log: what it does, by kind, for the developer panels and the terminal.</summary>
public static class MVLogger
{
    public static event Action<string, LogClassification> OnLog
    {
        add => Book.Logged += value;
        remove => Book.Logged -= value;
    }

    private static LogBook Book => World.Current.Services.Get<LogBook>();

    public static void Log(string message, LogClassification classification = LogClassification.Info) =>
        Book.Log(message, classification);

    public static List<LogEntry> GetLogs(LogClassification classification) =>
        [.. Book.Entries.Where(entry => entry.Classification == classification)];

    public static IReadOnlyList<LogEntry> GetAllLogs() => Book.Entries;

    public static void ClearAllLogs() => Book.Clear();

    /// <summary>Everything that the engine reported while it was captured.</summary>
    public static string GetAllRawLogs() => Book.EngineLines.ToString();
}
